/*
 * Reads and writes the editors' data as JSON, and converts numbers, cells and colours to and from
 * text. Property uses the same parsers as the JSON converters, so a cell or colour typed into the
 * panel follows the same rules as one in a file. Read refuses nulls, unknown members and duplicate
 * ones instead of passing them over.
 */
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Engine;

namespace Client.Tools.Editors;

/// <summary>The form of the editors' data assets: JSON with one record to a line, so that a diff can be read.</summary>
static class RecordFile
{
    static readonly JsonSerializerOptions s_options = new()
    {
        IncludeFields = true,
        IgnoreReadOnlyProperties = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new AsText<Color>(ParseColor, TextOf), new AsText<Coord>(ParseCoord, static cell => cell.ToString()) },
    };

    /// <summary>Throws a JsonException or FormatException that says what is wrong.</summary>
    public static T Read<T>(string text) => HasNull(JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false }))
        ? throw new FormatException("it holds a null")
        : JsonSerializer.Deserialize<T>(text, s_options)!;

    /// <summary>
    /// The asset must serialise to an object whose members, and the records in its arrays, are not
    /// null. An array with records puts one on a line; an empty array or a plain value stays on its
    /// member's line.
    /// </summary>
    public static string Write<T>(T asset)
    {
        var members = JsonSerializer.SerializeToNode(asset, s_options)!.AsObject()
            .Select(static member => $"  \"{member.Key}\": " + (member.Value is JsonArray { Count: > 0 } records
            ? $"[\n{string.Join(",\n", records.Select(static record => "    " + record!.ToJsonString(s_options)))}\n  ]"
            : member.Value!.ToJsonString(s_options)));
        return $"{{\n{string.Join(",\n", members)}\n}}\n";
    }

    /// <summary>The text of an export. Lines end alike on all systems, because exports are kept in the repository.</summary>
    public static string Lines(string caption, IEnumerable<FormattableString> lines) =>
        string.Concat(lines.Select(FormattableString.Invariant).Prepend(caption).Select(static line => line + "\n"));

    /// <summary>Whole numbers with commas between them.</summary>
    public static int[] Numbers(string text) => Array.ConvertAll(text.Split(','), static part =>
        int.TryParse(part, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"'{part.Trim()}' is no whole number"));

    /// <summary>
    /// "3,4" and "3, 4" both pass, because the number parser allows spaces around a part. "3" and
    /// "3,4,5" are refused.
    /// </summary>
    public static Coord ParseCoord(string text) =>
        Numbers(text) is [var x, var y] ? new Coord(x, y) : throw new FormatException($"'{text}' should be two numbers with a comma");

    public static Color ParseColor(string text) =>
        Color.TryParse(text.Trim(), out var color) ? color : throw new FormatException($"'{text}' is no colour such as #ff8000");

    /// <summary>
    /// The alpha is left out when it is full: opaque orange gives #ff8000, and with alpha 128 it
    /// gives #ff800080. PropertyPanel compares this text with the edited one to see whether
    /// anything changed.
    /// </summary>
    public static string TextOf(Color color)
    {
        var c = (Color32)color;
        return $"#{c.R:x2}{c.G:x2}{c.B:x2}" + (c.A == byte.MaxValue ? "" : $"{c.A:x2}");
    }

    /// <summary>
    /// Searches at all depths. A document that is just null arrives here as a null node, so it is
    /// refused too.
    /// </summary>
    static bool HasNull(JsonNode? node) => node switch
    {
        JsonArray items => items.Any(HasNull),
        JsonObject members => members.Any(static member => HasNull(member.Value)),
        _ => node is null,
    };

    /// <summary>
    /// Stores a value as one JSON string, which keeps a cell or colour short within its record's
    /// line.
    /// </summary>
    sealed class AsText<T>(Func<string, T> parse, Func<T, string> print) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => parse(reader.GetString()!);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(print(value));
    }
}
