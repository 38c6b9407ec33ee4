using System.Text;
using System.Text.Json;
using System.Text.Unicode;
using Engine.Settings;

namespace Engine.Content;

/// <summary>JSON as content people write it: with comments and commas after the last item.</summary>
static class DataFile
{
    static readonly JsonDocumentOptions s_options = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, MaxDepth = 256 };

    public static JsonDocument Parse(byte[] bytes)
    {
        if (!Utf8.IsValid(bytes)) throw new JsonException("The file isn't saved as UTF-8");
        return JsonDocument.Parse(bytes.AsMemory(bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? 3 : 0), s_options);
    }

    /// <summary>An asset whose file holds its members, in the form that settings have in templates.</summary>
    public static T Read<T>(AssetFile file) where T : class, new()
    {
        using var json = Parse(file.ReadBytes());
        return new DataFormat<T>().ReadOrNull(json.RootElement, null);
    }
}
