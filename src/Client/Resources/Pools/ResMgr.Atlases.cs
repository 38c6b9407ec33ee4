using Client.Common;
using Client.UI.Framework;
using Client.UI.Widgets.Texts.Emoji;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Resources.Pools;

// Sprite atlases, which the engine asks for by tag, and the atlases of the pictures inside texts.
sealed partial class ResMgr
{
    /// <summary>From now on the engine's requests for atlases are served.</summary>
    public static void InitAtlas() => SpriteAtlas.Bringer = RequestSpriteAtlas;

    public static void UnInitAtlas() => SpriteAtlas.Bringer = null;

    static void RequestSpriteAtlas(string tag, Action<SpriteAtlas?> action)
    {
        var folder = ATLAS_UGUI;
        if (!ZVUISettings.AtlasNameAndDir.ContainsKey(tag)) folder = UsesLowQuality() ? ATLAS_LOW_PATH : ATLAS_HIGH_PATH;
        LoadSpriteAtlas(Join(folder, tag), action);

        bool UsesLowQuality() =>
            !DeviceFacts.ReadsEtc2 && AssetUpdateManager.IsAssetDownloaded("spriteatlas", BundleFile.NameOf(ATLAS_LOW_PATH + tag), false,
                BundleFile.Urgent);
    }

    /// <summary>
    /// The callback runs at once, with null if the atlas isn't on the device yet; the load then goes on and fills the pool.
    /// </summary>
    public static void LoadSpriteAtlas(string path, Action<SpriteAtlas?>? call_back, string? name = "")
    {
        var atlas = LoadFrom(POOL_TYPE.SpriteAtlas, StringToLower(path), asset_name: name) as SpriteAtlas;
        if (atlas != null && path == ZVUISettings.AtlasNameAndDir["Loading"]) ZVUITextureIndex.atlasList.Add(atlas);
        call_back?.Invoke(atlas);
    }

    public static EngineObject? GetAtlas(string name) => LoadFrom(POOL_TYPE.Atlas, Join(DIR_PATH_ATLAS, name));

    /// <summary>Returns whether the sprite was there at once.</summary>
    public static bool LoadAtlasSprite(string path, Callback<Sprite?>? callback, bool isSync, string? assetName = "") =>
        LoadFrom(POOL_TYPE.Atlas, path, obj => callback?.Invoke(obj as Sprite), isSync, assetName) != null;

    /// <summary>Returns whether the index was there at once.</summary>
    public static bool LoadAtlasIndexAsset(string path, Callback<AtlasIndexAsset?>? callback, bool isSync, string? assetName = "") =>
        LoadFrom(POOL_TYPE.Atlas, path, obj => callback?.Invoke(obj as AtlasIndexAsset), isSync, assetName) != null;
}
