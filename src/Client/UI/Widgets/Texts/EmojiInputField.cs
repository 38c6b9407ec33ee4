using Engine.Objects;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// An input field in which an emoji is one character: the caret steps over it, and one key deletes it. Its label is a ZVUIImgText.
/// </summary>
sealed class EmojiInputField : ZVUIInputField
{
    /// <summary>Whether characters beyond the basic plane, as most emoji are, can be typed.</summary>
    [Setting] public bool EnableEmoji;

    /// <summary>Below 2 is no limit.</summary>
    [Setting] public int MaxLine;

    readonly TextUnitMap _map = new();

    public ZVUIImgText? imgText => Label as ZVUIImgText;

    // The range in the laid-out text of the unit at a raw index, and of the unit before a caret.

    public int TextToRenderStart(int index) => index < 1 ? 0 : _map.AtText(index).renderIndex;

    public int TextToRenderEnd(int index) => index < 1 ? 0 : CaretToRenderEnd(index + 1);

    public int CaretToRenderStart(int caret) => caret < 1 ? 0 : _map.AtText(caret - 1).renderIndex;

    public int CaretToRenderEnd(int caret) => caret < 1 ? 0 : _map.AtText(caret - 1).RenderEnd;

    /// <summary>The caret behind the unit before an index of the laid-out text.</summary>
    public int RenderToCaret(int index) => index < 1 ? 0 : _map.AtRender(index - 1).TextEnd;

    protected override string LayOut(string shown) => _map.Build(shown, imgText?.ShownEmoji, Label!.FontSize);

    protected override int ToLaidOut(int position) => CaretToRenderEnd(position);

    protected override int FromLaidOut(int index) => RenderToCaret(index);

    // An emoji without a picture is still a surrogate pair, which the base keeps together.

    protected override int Before(int position) => Math.Min(base.Before(position), _map.AtText(position - 1).textIndex);

    protected override int Behind(int position) => Math.Max(base.Behind(position), _map.AtText(position).TextEnd);

    protected override void Append(char c)
    {
        if (EnableEmoji || !char.IsSurrogate(c)) base.Append(c);
    }

    protected override void UpdateLabel()
    {
        if (imgText.OrNull() is { } label)
        {
            // The label must lay out exactly what was typed, or the caret would stand elsewhere.
            label.KeepsUnderlineTags = true;
            label.SetUseUnitWord(false);
            if (MaxLine >= 2 && Composition == "" && !IsPassword) LimitLines(label);
        }
        base.UpdateLabel();
    }

    void LimitLines(ZVUIImgText label)
    {
        var length = RenderToCaret(ZVUIInputMaxLine.LengthWithin(MaxLine, label, LayOut(Text)));
        if (length == Text.Length) return;
        var caret = Caret;
        Remove(length, Text.Length - length);
        SelectionEnd = caret;
        Caret = caret;
        ValueChanged?.Invoke(Text);
    }
}
