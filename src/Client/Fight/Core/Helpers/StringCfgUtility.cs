using System.Globalization;
using System.Numerics;
using Engine;
using static ZorvGame.CellText;

namespace ZorvGame;

/// <summary>
/// Parses and joins compound table cells. Unless it says otherwise, a parser throws a FormatException for a malformed cell.
/// </summary>
static class StringCfgUtility
{
    public const string DataArraySeparatorStr = ";", DataInnerSplitStr = "|", SystemStructSplitStr = ";";

    public static ReadOnlySpan<char> DataArraySeparators => DataArraySeparatorStr;
    public static ReadOnlySpan<char> DataInnerSplit => DataInnerSplitStr;
    public static ReadOnlySpan<char> SystemStructSplit => SystemStructSplitStr;

    public static Vector2 ParseVector2(string? cell) => string.IsNullOrEmpty(cell) ? default : new Vector2(Floats(cell, 2));

    /// <summary>Never throws: anything but two parts gives (0, 0), and a part that is no whole number gives 0.</summary>
    public static Vector2Int ParseVector2Int(string? cell) =>
        Components(cell) is [var x, var y] ? new Vector2Int(ConvertInt(x), ConvertInt(y)) : default;

    /// <summary>Fewer than three parts give the zero vector.</summary>
    public static Vector3 ParseVector3(string? cell) =>
        Components(cell) is [var x, var y, var z, ..] ? new Vector3(StrictFloat(x), StrictFloat(y), StrictFloat(z)) : default;

    public static Vector3d ParseVector3d(string? cell)
    {
        var vector = ParseVector3(cell);
        return new Vector3d(vector.X, vector.Y, vector.Z);
    }

    public static Quaternion ParseQuaternion(string? cell) =>
        string.IsNullOrEmpty(cell) ? Quaternion.Identity : new Vector4(Floats(cell, 4)).AsQuaternion();

    public static Color ParseColor(string? cell) =>
        !string.IsNullOrEmpty(cell) && Floats(cell, 4) is [var r, var g, var b, var a] ? new Color(r, g, b, a) : Color.Black;

    public static Color32 ParseColor32(string? cell) =>
        !string.IsNullOrEmpty(cell) && Array.ConvertAll(First(cell, 4), ToByte) is [var r, var g, var b, var a]
            ? new Color32(r, g, b, a)
            : default;

    /// <summary>An empty cell, "0" and "NULL" give null, not an empty list. A part that is no whole number gives 0.</summary>
    public static int[]? ParseIntArray(string? cell) => cell is null or "" or "0" or "NULL" ? null : ToInts(cell, DataArraySeparators[0]);

    /// <summary>Returns 0 if the text is not a whole number.</summary>
    public static int ConvertInt(string? text) => ToInt(text);

    /// <summary>A missing or empty list gives the default text.</summary>
    public static string JoinArray(string separator, int[]? numbers, string defaultText) =>
        numbers is null or [] ? defaultText : numbers.ToArrayString(separator);

    /// <summary>Only a missing list gives the default text.</summary>
    public static string JoinArray(string separator, string[]? texts, string defaultText) =>
        texts == null ? defaultText : string.Join(separator, texts);

    public static string ReverseParseVector3(Vector3 vector) => string.Join(SystemStructSplitStr, Of(vector.X), Of(vector.Y), Of(vector.Z));

    static string[] Components(string? cell) => cell?.Split(SystemStructSplit) ?? [];

    static float[] Floats(string cell, int count) => Array.ConvertAll(First(cell, count), StrictFloat);

    static string[] First(string cell, int count) =>
        Components(cell) is var parts && parts.Length >= count
            ? parts[..count]
            : throw new FormatException($"'{cell}' needs {count} parts with ';' between them");

    static byte ToByte(string text) =>
        byte.TryParse(text, CultureInfo.InvariantCulture, out var value)
            ? value
            : throw new FormatException($"'{text}' is not a number from 0 to 255");
}
