using System.Globalization;
using System.Text.Json;

namespace ZorvGame;

/// <summary>
/// The JSON of a script's message. Reading a field that is missing or of another kind throws a FormatException that names it.
/// </summary>
readonly struct ScriptRequest(JsonElement json, string path)
{
    public static ScriptRequest Parse(string text)
    {
        try
        {
            return new ScriptRequest(JsonSerializer.Deserialize<JsonElement>(text), "str");
        }
        catch (JsonException e)
        {
            throw new FormatException($"str is not JSON: {e.Message}");
        }
    }

    public ScriptRequest this[string name] => Find(name) ?? throw new FormatException($"{path} lacks the field \"{name}\"");

    /// <summary>Null for a field that is missing or null.</summary>
    public ScriptRequest? Find(string name) =>
        json.ValueKind == JsonValueKind.Object && json.TryGetProperty(name, out var value) && value.ValueKind != JsonValueKind.Null
            ? new ScriptRequest(value, $"{path}.{name}")
            : null;

    public string Text => json.ToString();

    /// <summary>Lua may write a whole number as 5.0.</summary>
    public int Int => Number is var number && number == (int)number ? (int)number : throw Wrong("a whole number");

    public float Float => (float)Number;

    public bool Bool => bool.TryParse(Text, out var value) ? value : throw Wrong("true or false");

    /// <summary>The elements of a list, without its nulls. Lua writes an empty list as {}.</summary>
    public IEnumerable<ScriptRequest> Items
    {
        get
        {
            if (json.ValueKind == JsonValueKind.Object && json.GetPropertyCount() == 0) return [];
            if (json.ValueKind != JsonValueKind.Array) throw Wrong("a list");
            var list = path;            // a lambda in a struct can't capture the constructor's parameter
            return json.EnumerateArray().Index()
                .Where(entry => entry.Item.ValueKind != JsonValueKind.Null)
                .Select(entry => new ScriptRequest(entry.Item, $"{list}[{entry.Index}]"));
        }
    }

    double Number => double.TryParse(Text, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number)
        ? number
        : throw Wrong("a number");

    FormatException Wrong(string kind) => new($"{path} must be {kind}");
}
