using System.Text;
using Client.UI.Widgets.Texts.Emoji;

namespace Client.UI.Widgets.Texts;

/// <summary>Replaces the emoji of a text by quad tags, and maps the positions of the raw and the laid-out text onto each other.</summary>
sealed class TextUnitMap
{
    public readonly List<ImgTextUnit> textUnits = [];

    /// <summary>For each UTF-16 unit of the raw text, and of the laid-out one: its index in textUnits.</summary>
    public readonly List<int> text2Unit = [], render2Unit = [];

    readonly StringBuilder _laidOut = new();

    /// <summary>Returns the laid-out text. Without an index, that is the raw one.</summary>
    public string Build(string raw, AtlasIndexAsset? index, int fontSize)
    {
        textUnits.Clear();
        text2Unit.Clear();
        render2Unit.Clear();
        _laidOut.Clear();

        var next = index?.SearchFrame(raw, 0);
        while (text2Unit.Count < raw.Length)
        {
            if (next is not { } emoji || emoji.index > text2Unit.Count) Add(1, raw.AsSpan(text2Unit.Count, 1));
            else
            {
                Add(emoji.len, ProcessedText.QuadTag(fontSize));
                next = index!.SearchFrame(raw, text2Unit.Count);
            }
        }
        return _laidOut.Equals(raw) ? raw : _laidOut.ToString();
    }

    /// <summary>The unit that holds a raw index; past the end, the last one.</summary>
    public ImgTextUnit AtText(int index) => At(text2Unit, index);

    public ImgTextUnit AtRender(int index) => At(render2Unit, index);

    ImgTextUnit At(List<int> units, int index) => units.Count == 0 ? default : textUnits[units[Math.Clamp(index, 0, units.Count - 1)]];

    void Add(int rawLength, ReadOnlySpan<char> laidOut)
    {
        var number = textUnits.Count;
        textUnits.Add(new ImgTextUnit(text2Unit.Count, render2Unit.Count, rawLength, laidOut.Length));
        for (var i = 0; i < rawLength; i++) text2Unit.Add(number);
        for (var i = 0; i < laidOut.Length; i++) render2Unit.Add(number);
        _laidOut.Append(laidOut);
    }
}
