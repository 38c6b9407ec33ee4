/*
 * Wraps typed getters and setters as text for PropertyPanel, which shows Get and hands edited text
 * to Set. The text is parsed before the setter is called, so a refused one leaves the value
 * untouched.
 */
using System.Globalization;
using Engine;

namespace Client.Tools.Editors;

/// <summary>One row of the property panel. Set throws a FormatException to refuse a text.</summary>
sealed record Property(string Label, Func<string> Get, Action<string> Set, bool IsFlag = false)
{
    /// <summary>
    /// "3,4" parses as two numbers and is refused here, while an empty text already fails in
    /// Numbers.
    /// </summary>
    public static Property Number(string label, Func<int> get, Action<int> set) =>
        new(label, () => get().ToString(CultureInfo.InvariantCulture),
        text => set(RecordFile.Numbers(text) is [var number] ? number : throw new FormatException("it needs one whole number")));

    public static Property Pair(string label, Func<Coord> get, Action<Coord> set) =>
        new(label, () => get().ToString(), text => set(RecordFile.ParseCoord(text)));

    public static Property Colour(string label, Func<Color> get, Action<Color> set) =>
        new(label, () => RecordFile.TextOf(get()), text => set(RecordFile.ParseColor(text)));

    public static Property Flag(string label, Func<bool> get, Action<bool> set) =>
        new(label, () => get().ToString(), text => set(bool.Parse(text)), IsFlag: true);
}
