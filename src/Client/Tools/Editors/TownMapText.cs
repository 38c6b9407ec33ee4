using System.Text.Json;
using System.Text.RegularExpressions;

namespace Client.Tools.Editors;

/// <summary>What the editors need of the town's map. People edit that file too, so only the text of its rows is ever replaced.</summary>
sealed partial class TownMapText
{
    public const string FileName = "town.map.json";

    static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        AllowDuplicateProperties = false,
    };

    readonly string _text;

    /// <summary>Throws a JsonException or FormatException that says what is wrong.</summary>
    public TownMapText(string text)
    {
        _text = text;
        var read = JsonSerializer.Deserialize<Members>(text, s_options);
        if (read == null || !RowList().IsMatch(text)) throw new FormatException("it has no \"rows\"");
        Legend = read.Legend;
        Rows = read.Rows;
        BuildingNames = read.BuildingNames ?? [];
    }

    /// <summary>The kind of ground for each sign in the rows.</summary>
    public Dictionary<char, string> Legend { get; }

    /// <summary>From north to south.</summary>
    public string[] Rows { get; }

    public Dictionary<int, string> BuildingNames { get; }

    public string WithRows(IEnumerable<string> rows) =>
        RowList().Replace(_text, _ => $"\"rows\": [\n{string.Join(",\n", rows.Select(static row => $"    \"{row}\""))}\n  ]", 1);

    [GeneratedRegex("""
        "rows"\s*:\s*\[(\s*"[^"]*"\s*,?)*\s*\]
        """)]
    private static partial Regex RowList();

    sealed record Members(Dictionary<char, string> Legend, string[] Rows, Dictionary<int, string>? BuildingNames = null);
}
