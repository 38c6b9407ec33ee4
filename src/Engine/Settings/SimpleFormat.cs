using System.Text.Json;
using Engine.Content;

namespace Engine.Settings;

/// <summary>The format of a value that is parsed from its JSON alone and needs no deep copy.</summary>
sealed class SimpleFormat<T>(string form, Func<JsonElement, T> read) : ValueFormat<T>
{
    protected override T Read(JsonElement json, TemplateReader? template)
    {
        try
        {
            return read(json);
        }
        catch (Exception e) when (e is FormatException or InvalidOperationException or OverflowException or ArgumentException
            or IndexOutOfRangeException)
        {
            throw new FormatException($"needs {form}, not {json.GetRawText()}", e);
        }
    }
}
