using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace ZorvGame;

/// <summary>
/// How the card battle's request and result map to JSON: one key for each field. A request is read as leniently as those for other battles.
/// </summary>
static class ArenaJson
{
    /// <summary>Also reads a whole number that a script has written as 5.0 or as a text.</summary>
    sealed class WholeNumber : JsonConverter<int>
    {
        public override int Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.Number) return Whole(reader.GetDouble());
            var text = reader.TokenType == JsonTokenType.String ? reader.GetString() : null;
            return double.TryParse(text, CultureInfo.InvariantCulture, out var number) ? Whole(number) : throw Unreadable;
        }

        public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);

        static int Whole(double number) => number == (int)number ? (int)number : throw Unreadable;
    }

    /// <summary>Also reads { }, which is how Lua writes an empty list.</summary>
    sealed class ScriptList<T> : JsonConverter<T[]>
    {
        public override T[] Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.StartObject && reader.Read() && reader.TokenType == JsonTokenType.EndObject) return [];
            if (reader.TokenType != JsonTokenType.StartArray) throw Unreadable;
            List<T> list = [];
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                list.Add(JsonSerializer.Deserialize<T>(ref reader, options)!);
            return [.. list];
        }

        public override void Write(Utf8JsonWriter writer, T[] value, JsonSerializerOptions options) =>
            throw new NotSupportedException("The result has no arrays");
    }

    /// <summary>The serialiser adds what was expected, and where.</summary>
    static JsonException Unreadable => new();

    public static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        RespectNullableAnnotations = true,
        Converters = { new WholeNumber(), new ScriptList<int>(), new ScriptList<PropInput>(), new ScriptList<HeroInput>() },
    };
}
