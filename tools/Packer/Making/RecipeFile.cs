using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Packer.Making;

/// <summary>Reads recipes: JSON with comments and trailing commas, in which an unknown or repeated name is a mistake.</summary>
static class RecipeFile
{
    static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false,
        NumberHandling = JsonNumberHandling.Strict,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter(allowIntegerValues: false) },
    };

    /// <summary>A mistake is a FormatException that names file and line. The result holds no null that the type doesn't allow.</summary>
    public static T Read<T>(string file) => SourceErrors.Naming(file, () =>
    {
        var json = Encoding.UTF8.GetBytes(File.ReadAllText(file));
        CheckValues(json);
        return JsonSerializer.Deserialize<T>(json, s_options)!;
    });

    /// <summary>Throws a FormatException that names the value if it lies outside the range.</summary>
    public static void CheckRange(string name, double value, double least, double greatest)
    {
        if (!(value >= least && value <= greatest))
            throw new FormatException(FormattableString.Invariant($"{name} is {value}, but must lie between {least} and {greatest}"));
    }

    /// <summary>The serializer would accept null in any list, and read too large a number as infinity.</summary>
    static void CheckValues(byte[] json)
    {
        var reader = new Utf8JsonReader(json,
            new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        while (reader.Read())
        {
            var mistake = reader.TokenType switch
            {
                JsonTokenType.Null => "null isn't allowed; leave the value out",
                JsonTokenType.Number when Math.Abs(reader.GetDouble()) > int.MaxValue => "the number is too large",
                _ => null,
            };
            if (mistake != null)
                throw new FormatException($"line {json.AsSpan(0, (int)reader.TokenStartIndex).Count((byte)'\n') + 1}: {mistake}");
        }
    }
}
