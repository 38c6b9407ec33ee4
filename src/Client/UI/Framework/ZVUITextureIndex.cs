using Client.Diagnostics;
using Client.Resources.Pools;
using Engine.Drawing;
using Engine.Objects;

namespace Client.UI.Framework;

/// <summary>
/// Finds the sprites of the UI's own atlases by name. Of two with one name, that of the earlier atlas counts. Main thread only.
/// </summary>
static class ZVUITextureIndex
{
    /// <summary>The resource layer adds the loading screen's atlas here when it loads that.</summary>
    public static readonly List<SpriteAtlas> atlasList = [];

    static readonly Dictionary<string, Sprite> spriteDict = [];
    static readonly Dictionary<string, SpriteAtlas> atlasDict = [];

    /// <summary>Loads all atlases at once, so they must be on the device.</summary>
    public static void Init()
    {
        foreach (var key in ZVUISettings.AtlasNameAndDir.Keys)
        {
            var path = ResMgr.ATLAS_UGUI + key;
            if (key == "Loading") AddAtlas(key, path, BuiltIn.Load<SpriteAtlas>(path));
            else if (key != "Icon") ResMgr.LoadSpriteAtlas(path, atlas => AddAtlas(key, path, atlas));
        }
    }

    /// <summary>Forgets the sprites, but doesn't destroy them: they belong to their atlases, and pooled windows outlive a reload.</summary>
    public static void UnInit() => spriteDict.Clear();

    public static SpriteAtlas? GetSpriteAtlas(string key) => atlasDict.GetValueOrDefault(key);

    /// <summary>Null for an unknown name, and for a sprite that has been destroyed.</summary>
    public static Sprite? LoadSprite(string? name) => spriteDict.GetValueOrDefault(name ?? "").OrNull();

    /// <summary>How a template names a sprite of these atlases; null for any other.</summary>
    internal static string? ReferenceTo(Sprite sprite) =>
        atlasDict.FirstOrDefault(pair => pair.Value != null && pair.Value.Sprites.Contains(sprite)).Key is { } tag
            ? $"atlas:{tag}/{sprite.Name}"
            : null;

    public static bool IsImageType(string? fileName) =>
        Path.GetExtension(fileName)?.ToLowerInvariant() is ".png" or ".jpg" or ".jpeg" or ".bmp" or ".tga";

    static void AddAtlas(string key, string path, SpriteAtlas? atlas)
    {
        if (atlas == null)
        {
            Debuger.LogError("无法加载图集： " + path);
            return;
        }
        atlasDict[key] = atlas;
        foreach (var sprite in atlas.Sprites)
            if (sprite != null && LoadSprite(sprite.Name) is null) spriteDict[sprite.Name] = sprite;
    }
}
