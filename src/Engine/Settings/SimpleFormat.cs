using System.Text.Json;
using Engine.Content;

namespace Engine.Settings;

/// <summary>A value that copies share and that needs nothing but its JSON.</summary>
sealed class SimpleFormat<T>(string form, Func<JsonElement, T> read) : ValueFormat<T>
{
    protected override T Read(JsonElement json, TemplateReader? template)
    {
        try
        {
            return read(json);
        }
        catch (Exception e) when (e is FormatException or InvalidOperationException or OverflowException or ArgumentException or IndexOutOfRangeException)
        {
            throw new FormatException($"needs {form}, not {json.GetRawText()}", e);
        }
    }
}
