using System.Text.Json;
using System.Text.Json.Serialization;

namespace Packer.Making;

/// <summary>Reads recipes: JSON with comments and trailing commas, in which an unknown name is a mistake.</summary>
static class RecipeFile
{
    static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter(allowIntegerValues: false) },
    };

    public static T Read<T>(string file) =>
        JsonSerializer.Deserialize<T>(File.ReadAllText(file), s_options) ?? throw new FormatException("there is no recipe in it");

    /// <summary>Throws a FormatException that names the value if it lies outside the range.</summary>
    public static void CheckRange(string name, double value, double least, double greatest)
    {
        if (!(value >= least && value <= greatest)) throw new FormatException(FormattableString.Invariant($"{name} is {value}, but must lie between {least} and {greatest}"));
    }
}
