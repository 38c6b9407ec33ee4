using System.Text.Json;
using Engine.Content;

namespace Engine.Settings;

/// <summary>The format of an enum, written by name. Flags are separated by commas.</summary>
sealed class EnumFormat<T> : ValueFormat<T> where T : struct, Enum
{
    protected override T Read(JsonElement json, TemplateReader? template) =>
        json.ValueKind == JsonValueKind.String && Enum.TryParse(json.GetString(), out T value)
            ? value
            : throw new FormatException($"needs one of {string.Join(", ", Enum.GetNames<T>())}, not {json.GetRawText()}");
}
