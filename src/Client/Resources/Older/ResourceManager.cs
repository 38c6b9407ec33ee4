using System.Numerics;
using Client.App;
using Client.Common;
using Client.UI.Kit;
using Engine.Animating;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.Sounds;

namespace Client.Resources.Older;

/// <summary>
/// The older loader beside the pools of ResMgr. It finds an asset by its path alone: in a bundle of that path in the package "ui",
/// or else among the built-in resources. What it has loaded stays until UnLoad. Main thread only.
/// </summary>
static class ResourceManager
{
    const string m_pkg_name = "ui";
    const string m_atlas_path = "Atlas/", ReferenceMark = "_ref";
    const int EffectQueue = 4000;

    // By path. Null stands for an asset or atlas that was looked for and is missing.
    static readonly Dictionary<string, AssetBundle> s_asset_hash = [];
    static readonly Dictionary<string, EngineObject?> s_loaded_object = [];
    static readonly Dictionary<string, KitAtlas?> s_altas_object = [];

    public static void Init()
    {
        s_altas_object.Clear();
        IconCtrl.Init();
        PrefabCtrl.Init();
        Manager.Helper.GetOrAdd<DynamicLoadPrefabHelp>();
    }

    public static void UnInit()
    {
        foreach (var asset in s_loaded_object.Values)
            if (CheckCanUnload(asset)) BuiltIn.Unload(asset!);
        s_loaded_object.Clear();
        var bundles = s_asset_hash.Values.ToArray();
        s_asset_hash.Clear();
        foreach (var bundle in bundles) BundleFile.Unload(bundle);
        IconCtrl.UnInit();
    }

    /// <summary>
    /// Returns the asset, or null if there is none, and gives the callback the same. If the bundle has to be downloaded first,
    /// it returns null now and calls back later.
    /// </summary>
    public static EngineObject? Load(string path, Callback<EngineObject?>? func_callback)
    {
        if (!s_loaded_object.TryGetValue(path, out var asset))
        {
            var file = BundleOf(path);
            if (!AssetUpdateManager.HasAssetKey(m_pkg_name, file))
            {
                asset = BuiltIn.Load<EngineObject>(path);
                if (asset != null) s_loaded_object[path] = asset;
            }
            else if (!AssetUpdateManager.IsAssetDownloaded(m_pkg_name, file, true, BundleFile.Urgent))
            {
                LoadAfterDownload(path, func_callback);
                return null;
            }
            else if (LoadAssetBundleFormLocal(m_pkg_name, file) is { } bundle)
            {
                s_asset_hash[path] = bundle;
                asset = MainAsset(bundle);
                s_loaded_object[path] = asset;
            }
        }
        func_callback?.Invoke(asset);
        return asset;
    }

    /// <summary>A method of its own, so that a cached Load allocates no closure.</summary>
    static void LoadAfterDownload(string path, Callback<EngineObject?>? callback) =>
        DynamicLoadPrefabHelp.DownLoadPrefabPath(m_pkg_name, path, () => Load(path, callback));

    /// <summary>Opens a bundle at once. A damaged file gives null, and is downloaded again.</summary>
    public static AssetBundle? LoadAssetBundleFormLocal(string pkg_name, string asset_name) =>
        new Load(pkg_name, asset_name, true).assetBundle;

    /// <summary>Makes a copy of a template, named like it. Null if the template is missing or not downloaded yet.</summary>
    public static SceneObject? LoadInstantiate(string path, Transform? parent)
    {
        if (Load(path, null) is not SceneObject template) return null;
        var copy = template.Copy(parent);
        copy.Name = template.Name;
        return copy;
    }

    /// <summary>Closes the path's bundle and destroys its assets, or frees a built-in asset. Built-in templates stay.</summary>
    public static void UnLoad(string path)
    {
        if (s_asset_hash.Remove(path, out var bundle))
        {
            s_loaded_object.Remove(path);
            BundleFile.Unload(bundle);
        }
        else if (s_loaded_object.TryGetValue(path, out var asset) && CheckCanUnload(asset))
        {
            s_loaded_object.Remove(path);
            BuiltIn.Unload(asset!);
        }
    }

    public static bool CheckCanUnload(EngineObject? obj) => obj != null
        && obj is (Texture or SoundClip or TextAsset or Sprite or AnimationClip);

    /// <summary>
    /// Places an effect under the parent, in place of an object of the same name. If the template has to be downloaded,
    /// that happens when it arrives. Returns false only for an asset that is no template.
    /// </summary>
    public static bool LoadAnimation(Transform parent, string anim_path, Callback? func_callback)
    {
        var name = Path.GetFileName(anim_path);
        Util.GetTrans(parent, name)?.SceneObject.DestroyNow();
        var asset = Load(anim_path, null);
        if (asset == null)
        {
            Load(anim_path, arrived =>
            {
                if (arrived != null && parent != null) LoadAnimation(parent, anim_path, func_callback);
            });
            return true;
        }
        if (asset is not SceneObject template || parent == null) return false;
        var effect = template.Copy(parent);
        effect.Name = name;
        effect.Transform.LocalPosition = Vector3.Zero;
        effect.Transform.LocalScale = Vector3.One;
        Util.SetLayer(effect, parent.SceneObject.Layer);
        Util.AdaptParticles(effect.Transform);
        Util.AdjustRenderQueue(effect.Transform, EffectQueue, -1);
        func_callback?.Invoke();
        return true;
    }

    /// <summary>Gives each sprite that uses a placeholder atlas, "NAME_ref", the built-in atlas "Atlas/NAME".</summary>
    public static void ProcessAssetAltas(SceneObject obj)
    {
        foreach (var sprite in new Each<KitSprite>(obj.Transform, Reach.All))
        {
            if (sprite.Atlas == null || !sprite.Atlas.Name.EndsWith(ReferenceMark, StringComparison.Ordinal)) continue;
            var path = (m_atlas_path + sprite.Atlas.Name).Replace(ReferenceMark, "");
            if (!s_altas_object.TryGetValue(path, out var atlas))
            {
                atlas = BuiltIn.Load<SceneObject>(path)?.GetBelow<KitAtlas>(activeOnly: false);
                s_altas_object[path] = atlas;
            }
            if (atlas != null) sprite.Atlas = atlas;
        }
    }

    /// <summary>Shows an icon on the object's texture widget, or the default icon if that one can't be shown now.</summary>
    public static bool LoadIcon(Transform? obj, string? icon_name, string? default_icon, bool is_default) =>
        IconCtrl.LoadIcon(obj, icon_name ?? "", is_default)
            || (!string.IsNullOrEmpty(default_icon) && IconCtrl.LoadIcon(obj, default_icon, true));

    /// <summary>Does nothing: MusicManager plays the music.</summary>
    public static void PlayMusic() { }

    /// <summary>The file name of a path's bundle, in lower case as the manifests have it.</summary>
    internal static string BundleOf(string path) => BundleFile.NameOf(path).ToLowerInvariant();

    /// <summary>The older loaders take one asset from each bundle: the one that is named like the end of the bundle's name.</summary>
    internal static EngineObject? MainAsset(AssetBundle bundle) => bundle.Load(bundle.Name[(bundle.Name.LastIndexOf('%') + 1)..]);
}
