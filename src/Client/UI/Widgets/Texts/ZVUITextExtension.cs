using Engine.Objects;
using Engine.UI.Texts;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// Keeps the text on its object from breaking at spaces, and ends it with "..." where it doesn't fit. What is cut off is lost.
/// </summary>
sealed class ZVUITextExtension : Behaviour
{
    static readonly TextGenerator s_generator = new();

    Text? text;
    bool bSetingText;

    public void SetTextWithEllipsis(string value)
    {
        if (text == null) return;
        bSetingText = true;
        text.Content = value;
        var laidOut = text.LaidOut;
        s_generator.Generate(laidOut, text.GetSettings(text.RectTransform.Rect.Size));
        if (s_generator.VisibleCount is > 1 and var visible && visible < laidOut.Length)
        {
            // An emoji is one character in both texts, so a count from the laid-out one holds for the raw one.
            var count = RichTextCut.For(text, laidOut).CountWithin(visible - 1);
            text.Content = RichTextCut.For(text, text.Content).First(count) + "...";
        }
        bSetingText = false;
    }

    protected override void Awake()
    {
        text = Get<Text>();
        text?.VerticesDirtied += OnTextChange;
        OnTextChange();
    }

    protected override void OnDestroy() => text?.VerticesDirtied -= OnTextChange;

    void OnTextChange()
    {
        if (!bSetingText && text != null) SetTextWithEllipsis(text.Content.Replace(' ', ZVUIImgText.NON_BREAKING_SPACE));
    }
}
