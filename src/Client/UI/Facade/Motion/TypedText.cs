using Client.UI.Widgets.Texts;
using Engine.UI.Texts;

namespace Client.UI.Facade;

/// <summary>A text that is being typed on a label. It begins with an empty label.</summary>
sealed class TypedText
{
    readonly Text _label;
    readonly RichTextCut _cut;
    int _count;

    public TypedText(Text label, string whole)
    {
        _label = label;
        _cut = RichTextCut.For(label, whole);
        label.Content = "";
    }

    public string Whole => _cut.Whole;

    /// <summary>What the label holds, unless somebody else has set its text.</summary>
    public string Shown { get; private set; } = "";

    /// <summary>In characters, without the tags.</summary>
    public int Length => _cut.Count;

    /// <summary>Shows the first so many characters. A label that has got another text keeps that, and the result is false.</summary>
    public bool Show(int count)
    {
        var hasChanged = _label.Content != Shown;
        if (hasChanged && _label.Content != Whole) return false;
        if (count == _count && !hasChanged) return true;
        _count = count;
        _label.Content = _cut.First(count);
        Shown = _label.Content;         // a label may change what it is given
        return true;
    }
}
