using System.Text.Json;
using System.Text.Json.Serialization;
using Engine.Content;

namespace Client.City;

/// <summary>
/// Reads JSON into a record's public fields, leniently: unknown keys are ignored, missing ones leave their fields alone, and a fraction in
/// an int field is cut off. A point is an object with "x", "y" and "z".
/// </summary>
static class RecordReader
{
    sealed class TruncatingInt : JsonConverter<int>
    {
        public override int Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => (int)reader.GetDouble();

        public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
    }

    static readonly JsonSerializerOptions s_options = new()
    {
        IncludeFields = true, PropertyNameCaseInsensitive = true, RespectNullableAnnotations = true, Converters = { new TruncatingInt() },
    };

    /// <summary>Throws a JsonException that names the place of a mistake.</summary>
    public static T Read<T>(string text) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, s_options) ?? throw new JsonException("An object was expected, not null");
        }
        catch (JsonException error)
        {
            throw new JsonException(JsonMistake.Describe(error), error);
        }
    }
}
