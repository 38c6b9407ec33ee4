using System.Text.Json;
using System.Text.Json.Serialization;

namespace Client.Data;

/// <summary>
/// Reads { } as an empty list. The server's scripts can't tell an empty array from an empty object, and write both that way.
/// </summary>
sealed class JsonEmptyObjectToEmptyArrayConverter<T> : JsonConverter<List<T>>
{
    public override List<T>? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.StartArray) return JsonSerializer.Deserialize<List<T>>(ref reader, options);
        if (reader.TokenType != JsonTokenType.StartObject) throw new JsonException($"Unexpected token type {reader.TokenType}");
        reader.Skip();
        return [];
    }

    public override void Write(Utf8JsonWriter writer, List<T> value, JsonSerializerOptions options) =>
        throw new NotSupportedException("Game rules are only read");
}
