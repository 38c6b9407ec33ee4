using Client.UI.Framework;
using Engine.Objects;
using Engine.UI.Texts;

namespace Client.UI.Widgets.Texts;

/// <summary>Sizes the rectangle of the ZVUIImgText on its object to the text, along each axis on which that may overflow.</summary>
sealed class ZVUITextAutoSize : Behaviour
{
    const string HeightSample = "中Ap<《あ";

    /// <summary>By the font's instance id and the font size.</summary>
    static readonly Dictionary<(int Font, int Size), float> SingleLineTextHeightDict = [];

    static readonly TextGenerator CacheTextGenerator = new();

    ZVUIImgText? text;
    bool _verticesUpdating;

    // What the last adjustment was made for.
    string? _rawText;
    string? _oldFace;
    float _oldWidth = -1;
    int _oldFontSize;

    /// <summary>Forgets the cached heights, since a reload may bring other fonts.</summary>
    public static void UnInit() => SingleLineTextHeightDict.Clear();

    /// <summary>The height of one line in the label's font and size, in canvas units.</summary>
    public static float GetSingleLinePreferredHeight(Text label)
    {
        var font = label.Font.OrNull();
        var key = (font?.InstanceId ?? 0, label.FontSize);
        if (SingleLineTextHeightDict.TryGetValue(key, out var height)) return height;
        var settings = new TextSettings { Font = font, FontSize = label.FontSize, HorizontalOverflow = true, VerticalOverflow = true };
        height = CacheTextGenerator.PreferredHeight(HeightSample, settings);
        SingleLineTextHeightDict[key] = height;
        return height;
    }

    /// <summary>Adjusts the size now, also on an object that has never been active.</summary>
    public void Init()
    {
        Watch();
        AdjustSize();
    }

    public void AdjustSize()
    {
        if (text == null || _verticesUpdating) return;
        var size = text.RectTransform.Rect.Size;
        var face = text.Font.OrNull()?.Name;            // a font that was handed out early gets its own face later
        if ((_rawText, _oldFace, _oldFontSize) == (text.RawText, face, text.FontSize)
            && (text.HorizontalOverflow || MathF.Abs(size.X - _oldWidth) < 0.001f)) return;

        if (text.HorizontalOverflow) size.X = text.PreferredWidth;
        if (text.VerticalOverflow) size.Y = text.HorizontalOverflow ? GetSingleLinePreferredHeight(text) : text.PreferredHeight;
        _rawText = text.RawText;
        _oldFace = face;
        _oldFontSize = text.FontSize;
        _oldWidth = size.X;

        _verticesUpdating = true;
        ZVUIUtils.SetSize(text.RectTransform, size);
        _verticesUpdating = false;
    }

    protected override bool WakesHidden => true;

    protected override void Awake() => Watch();

    /// <summary>Until it is shown or gets a text, a hidden label keeps its size.</summary>
    protected override void OnEnable() => AdjustSize();

    void Watch()
    {
        if (text != null) return;
        text = Get<ZVUIImgText>();
        text?.RegisterVertexChangedCallback(AdjustSize);
    }

    protected override void OnDestroy() => text?.UnRegisterVertexChangedCallback(AdjustSize);
}
