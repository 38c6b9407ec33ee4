using System.Text.Json;
using System.Text.Unicode;
using Engine.Objects;
using Engine.Settings;

namespace Engine.Content;

/// <summary>JSON as content people write it: with comments and commas after the last item.</summary>
static class DataFile
{
    static readonly JsonDocumentOptions s_options =
        new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true, MaxDepth = 256 };

    /// <summary>Throws a JsonException that names the line of a mistake.</summary>
    /// <param name="repeats">Whether an object may have two members of one name. The last one counts then.</param>
    public static JsonDocument Parse(byte[] bytes, bool repeats = true)
    {
        if (!Utf8.IsValid(bytes)) throw new JsonException("The file isn't saved as UTF-8");
        try
        {
            return JsonDocument.Parse(bytes.AsMemory(ByteOrderMark.End(bytes)), s_options with { AllowDuplicateProperties = repeats });
        }
        catch (JsonException error)
        {
            throw new JsonException(JsonMistake.Describe(error), error);
        }
    }

    /// <summary>The distinct text values of a file, except the names of objects. Reading stops at the first mistake.</summary>
    public static HashSet<string> Texts(byte[] bytes)
    {
        var texts = new HashSet<string>();
        var reader = new Utf8JsonReader(bytes.AsSpan(ByteOrderMark.End(bytes)),
            new JsonReaderOptions
            {
                CommentHandling = s_options.CommentHandling, AllowTrailingCommas = true,
                MaxDepth = s_options.MaxDepth
            });
        try
        {
            while (reader.Read())
            {
                if (reader.TokenType == JsonTokenType.PropertyName && reader.ValueTextEquals("name"u8)) reader.Skip();
                else if (reader.TokenType == JsonTokenType.String) texts.Add(reader.GetString()!);
            }
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            // The file's reader reports the mistake.
        }
        return texts;
    }

    /// <summary>An asset whose file holds its members, in the form that settings have in templates.</summary>
    public static T Read<T>(AssetFile file) where T : class, new()
    {
        using var json = Parse(file.Decoded<byte[]>());
        return new DataFormat<T>().ReadOrNull(json.RootElement, null);
    }

    /// <summary>An asset of a class that the engine doesn't know. Its file names the class: { "AtlasIndexAsset": { members } }.</summary>
    public static Asset ReadNamedClass(AssetFile file)
    {
        using var json = Parse(file.Decoded<byte[]>());
        if (json.RootElement.EnumerateObject().ToArray() is not [var named])
            throw new FormatException("It needs one class, { \"Class\": { } }");
        var type = ComponentTypes.Find<Asset>(named.Name) ?? throw new FormatException($"There is no class of assets '{named.Name}'");
        var asset = (Asset)Activator.CreateInstance(type)!;
        var settings = SettingTable.Of(type);
        foreach (var member in named.Value.EnumerateObject())
            (settings.Find(member.Name) ?? throw new FormatException($"{type.Name} has no '{member.Name}', only {settings.Names}")).Read(
                asset, member.Value, null);
        return asset;
    }
}
