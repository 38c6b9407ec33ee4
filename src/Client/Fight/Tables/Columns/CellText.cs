using System.Globalization;
using System.Numerics;
using Engine;

namespace ZorvGame;

/// <summary>
/// Reads values from the text of a cell. The To… functions give 0 for text that is not a number; the Strict… ones throw a FormatException.
/// </summary>
static class CellText
{
    public static int? AsInt(ReadOnlySpan<char> text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : null;

    public static uint? AsUInt(ReadOnlySpan<char> text) =>
        uint.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : null;

    public static float? AsFloat(ReadOnlySpan<char> text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;

    public static DateTime? AsDate(string text) => DateTime.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null;

    public static int ToInt(string? text) => AsInt(text) ?? 0;

    public static uint ToUInt(string text) => AsUInt(text) ?? 0;

    public static float ToFloat(string text) => AsFloat(text) ?? 0;

    public static int StrictInt(string text) => AsInt(text) ?? throw new FormatException($"'{text}' is not a whole number");

    public static float StrictFloat(string text) => AsFloat(text) ?? throw new FormatException($"'{text}' is not a number");

    /// <summary>Empty parts are dropped.</summary>
    public static int[] ToInts(string text, char separator)
    {
        if (text == "") return [];
        var values = new int[text.AsSpan().Count(separator) + 1];
        var count = 0;
        foreach (var range in text.AsSpan().Split(separator))
            if (text.AsSpan(range) is { IsEmpty: false } part) values[count++] = AsInt(part) ?? 0;
        return count == values.Length ? values : values[..count];
    }

    /// <summary>Empty parts are dropped; any number of parts but three gives the zero vector.</summary>
    public static Vector3 ToVector3(string text, char separator) =>
        text.Split(separator, StringSplitOptions.RemoveEmptyEntries) is [var x, var y, var z]
            ? new Vector3(ToFloat(x), ToFloat(y), ToFloat(z))
            : default;

    /// <summary>Reads x;y;z. Any other number of parts gives the zero vector.</summary>
    public static Vector3 StrictVector3(string text) =>
        text.Split(';') is [var x, var y, var z] ? new Vector3(StrictFloat(x), StrictFloat(y), StrictFloat(z)) : default;

    /// <summary>Reads r_g_b_a. Anything else gives black, with a warning if a part is no number.</summary>
    public static Color ToColor(string text)
    {
        try
        {
            if (text.Split('_') is [var r, var g, var b, var a])
                return new Color(StrictFloat(r), StrictFloat(g), StrictFloat(b), StrictFloat(a));
        }
        catch (FormatException e)
        {
            TableLog.Warning(e.Message);
        }
        return Color.Black;
    }

    /// <summary>Empty parts are kept, but an empty cell has no parts.</summary>
    public static T[] Parts<T>(string text, char separator, Converter<string, T> read) =>
        text == "" ? [] : Array.ConvertAll(text.Split(separator), read);

    public static string Of(IFormattable value) => value.ToString(null, CultureInfo.InvariantCulture);
}
