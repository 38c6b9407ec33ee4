using Engine.Animating;
using Engine.Drawing;
using Engine.Models;
using Engine.Objects;

namespace Engine.Content;

/// <summary>
/// How one asset names another:
///
///     "icons/sword"              a path in the same bundle, else among the built-in resources
///     "ui%common:frame"          an asset of another bundle, which must be open
///     "atlas:Game_ref/button"    a sprite of the atlas with that tag; see SpriteAtlas.Bringer
///     "archer/run"               a clip inside a model, where no clip file has that path
/// </summary>
static class AssetReference
{
    const string AtlasPrefix = "atlas:";

    /// <summary>Whether only the running program can tell what the reference leads to.</summary>
    public static bool LeadsOutside(string reference) => reference.Contains(':');

    /// <summary>The atlas's tag and the sprite's name, if the reference leads to a sprite of an atlas.</summary>
    public static (string Atlas, string Name)? AtlasSprite(string reference) =>
        reference.StartsWith(AtlasPrefix, StringComparison.Ordinal)
            && reference[AtlasPrefix.Length..].Split('/', 2) is [var atlas, var name]
            ? (atlas, name)
            : null;

    /// <summary>Any thread may call. Null for a sprite of an atlas. For a clip inside a model, it is the model's file.</summary>
    /// <param name="from">The file with the reference, which never means itself: "card" in a template may be a picture beside it.</param>
    public static AssetFile? Find(string reference, Type type, AssetFolder? home, AssetFolder builtIn, AssetFile? from = null)
    {
        var colon = reference.IndexOf(':');
        AssetFile? file = null;
        if (colon >= 0)
        {
            file = AssetBundle.FindOpen(reference.AsSpan(0, colon))?.Folder.Find(reference[(colon + 1)..], type);
        }
        else
        {
            if (home is { IsBundle: true }) file = home.Find(reference, type, from);
            file ??= builtIn.Find(reference, type, from);
        }
        return file ?? (type == typeof(AnimationClip) ? Find(ModelOf(reference), typeof(Model), home, builtIn) : null);
    }

    /// <summary>Loads what the file that is being read refers to. Throws a FormatException that says what is missing.</summary>
    public static T Load<T>(string reference) where T : EngineObject
    {
        var home = AssetFile.Current?.Folder;
        if (typeof(T) == typeof(Sprite) && AtlasSprite(reference) is var (tag, name))
            return (T)(EngineObject)(home ?? Resources.Folder).AtlasSprite(tag, name);
        var file = Find(reference, typeof(T), home, Resources.Folder) ?? throw Missing(reference, typeof(T), home);
        if (typeof(T) == typeof(AnimationClip) && file.Kind.Type == typeof(Model)) return (T)(EngineObject)LoadModelClip(reference);
        return file.Load() as T ?? throw new FormatException($"'{file.FullPath}' can't be read");
    }

    /// <summary>The reference is a model's path, a slash and the name of one of its clips.</summary>
    public static AnimationClip LoadModelClip(string reference)
    {
        var clips = Load<Model>(ModelOf(reference)).Clips;
        return clips.FirstOrDefault(clip => clip.Name == reference[(reference.LastIndexOf('/') + 1)..])
            ?? throw new FormatException($"'{reference}': that model's clips are {string.Join(", ", clips.Select(clip => clip.Name))}");
    }

    static string ModelOf(string clip) => clip[..Math.Max(clip.LastIndexOf('/'), 0)];

    public static FormatException Missing(string reference, Type type, AssetFolder? home)
    {
        var place = "the resources";
        if (LeadsOutside(reference)) place = "an open bundle";
        else if (home is { IsBundle: true }) place = "the bundle or the resources";
        return new FormatException(
            $"there is no {type.Name} \"{reference}\" in {place}; its file would end in {AssetKind.EndingsOf(type)}");
    }
}
