using Client.Common;
using Client.UI.Facade;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.Videos;
using ZorvGame;
using ObjectCallback = Client.Common.Callback<Engine.Objects.EngineObject?>;
using PlacedCallback = Client.Common.Callback<object?, Engine.Objects.Transform?>;
using PreloadCallback = Client.Common.Callback<object?>;

namespace Client.Resources.Pools;

// Loads by bundle path: templates, and assets that aren't placed in the scene. They are synchronous unless their name says
// otherwise, but even then a bundle that must be downloaded first arrives later.
sealed partial class ResMgr
{
    /// <summary>The last resource that was loaded for each id.</summary>
    static readonly Dictionary<int, Resource?> m_fightgame_resource_dict = [];

    /// <summary>One entry for each load of a fight game's resource that hasn't been unloaded yet.</summary>
    static readonly List<Resource> s_fightGameLoads = [];

    // ---- the asset itself

    public static void LoadObject(string path, ObjectCallback? call_back, string? asset_name = "") =>
        LoadAndHandOver(POOL_TYPE.Prefab, path, call_back, asset_name);

    public static void LoadCommonAssetObject(string path, ObjectCallback? call_back, string? asset_name = "") =>
        LoadAndHandOver(POOL_TYPE.CommonAsset, path, call_back, asset_name);

    public static void LoadMapData(string path, ObjectCallback? call_back, string? asset_name = "") =>
        LoadAndHandOver(POOL_TYPE.MapData, path, call_back, asset_name);

    public static void LoadObjectAsyn(string path, ObjectCallback? call_back) =>
        LoadFrom(POOL_TYPE.Prefab, StringToLower(path), call_back, is_syn: false);

    /// <summary>The callback is called only if it is a script's function.</summary>
    public static EngineObject? GetPrefab(string path, Callback<SceneObject?>? call_back = null, string? asset_name = "") =>
        LoadFrom(POOL_TYPE.Prefab, StringToLower(path), obj =>
        {
            if (obj != null && Engine.Lua.LuaFunction.Of(call_back) is { IsAlive: true }) call_back!(obj as SceneObject);
        }, true, asset_name);

    /// <summary>The callback runs at once, with null if the template isn't on the device yet.</summary>
    public static void LoadWalkPeople(string path, ObjectCallback? call_back)
    {
        var template = LoadFrom(POOL_TYPE.WalkPeople, StringToLower(path));
        call_back?.Invoke(template);
    }

    public static EngineObject? GetMusic(string name) => LoadFrom(POOL_TYPE.Music, MusicPath(name));

    public static EngineObject? GetMaterial(string name) => LoadFrom(POOL_TYPE.Materials, Join(DIR_PATH_MATERIALS, StringToLower(name)));

    public static EngineObject? GetMaterial(string abPath, string asset_name) =>
        LoadFrom(POOL_TYPE.Materials, Join(DIR_PATH_MATERIALS, abPath), asset_name: asset_name);

    /// <param name="go">Not used; scripts still pass it.</param>
    public static EngineObject? GetController(string path, SceneObject? go = null, string? asset_name = "") =>
        LoadController(path, asset_name, null);

    /// <summary>The callback runs at once, or when the controller has been downloaded.</summary>
    internal static EngineObject? LoadController(string path, string? asset_name, Callback<EngineObject?>? call_back) =>
        LoadFrom(POOL_TYPE.Controller, LevelPath(POOL_TYPE.Controller, resource_path, "controller/", path), call_back,
            asset_name: asset_name);

    /// <summary>The callback runs at once, with null if the clip isn't on the device yet.</summary>
    public static VideoClip? LoadVideo(string path, Callback<VideoClip?>? call_back = null, string? name = "")
    {
        var clip = LoadFrom(POOL_TYPE.Video, StringToLower(path), asset_name: name) as VideoClip;
        call_back?.Invoke(clip);
        return clip;
    }

    /// <summary>The file from which a video of the package "video" is played.</summary>
    public static string GetVideoLoadPath(string full_name) =>
        AssetUpdateManager.GetAssetLoadFullPath("video", ReplaceString(full_name, "/", "%"));

    /// <summary>Returns whether the texture was there at once.</summary>
    public static bool LoadTexture(string path, Callback<Texture?>? call_back, bool is_syn, string? asset_name = "") =>
        LoadFrom(POOL_TYPE.RawTexture, StringToLower(path), obj => call_back?.Invoke(obj as Texture), is_syn, asset_name) != null;

    /// <summary>The text of a built-in resource, or null.</summary>
    public static string? LoadText(string path) => BuiltIn.Load<TextAsset>(path)?.Text;

    // ---- a copy at the scene's root, which doesn't count as a user

    public static void LoadObjectInstantiate(string path, ObjectCallback? call_back, string? asset_name = "") =>
        LoadAndHandOver(POOL_TYPE.Prefab, path, call_back, asset_name, copies: true);

    public static void LoadCommonAssetObjectInstantiate(string path, ObjectCallback? call_back, string? asset_name = "") =>
        LoadAndHandOver(POOL_TYPE.CommonAsset, path, call_back, asset_name, copies: true);

    // ---- a copy under a parent

    public static void LoadPrefab(string path, PlacedCallback? call_back, object? param, SceneObject? parent, string? name = "") =>
        LoadObj(s_pool_dic[POOL_TYPE.Prefab], path, call_back, param, parent, true, name);

    public static void LoadPrefabAsyn(string path, PlacedCallback? call_back, object? param, SceneObject? parent) =>
        LoadObj(s_pool_dic[POOL_TYPE.Prefab], path, call_back, param, parent, false, "");

    public static void LoadMapAsset(string path, PlacedCallback? call_back, object? param, SceneObject? parent, string? name = "") =>
        LoadAsset(POOL_TYPE.Map, path, call_back, param, parent, name);

    public static void LoadAsset(string pool_key, string path, PlacedCallback? call_back, object? param, SceneObject? parent,
        string? name = "")
    {
        LoadObj(s_pool_dic[pool_key], path, call_back, param, parent, true, name);
        if (pool_key == POOL_TYPE.Effect) AdaptEffectsBelow(parent);
    }

    // ---- preloads

    public static void PreLoadAsset(string pool_key, string path, PreloadCallback? call_back, object? param = null) =>
        PreLoadObj(s_pool_dic[pool_key], path, call_back, param);

    public static void PreLoadMapAsset(string path, PreloadCallback? call_back, object? param = null) =>
        PreLoadAsset(POOL_TYPE.Map, path, call_back, param);

    /// <summary>
    /// Loads one more asset of a bundle that is open already, in the background. It never opens a
    /// bundle, but does start a missing download.
    /// </summary>
    public static void PreLoadAssetAsyn(string pool_key, string pkg_name, string path, string? asset_name, Callback? call_back_func)
    {
        var objPath = ObjectPath(path, asset_name);
        var pool = s_pool_dic[pool_key];
        pool.UpdateAbObjHash(path, objPath);
        if (!AssetUpdateManager.IsAssetDownloaded(pkg_name, BundleFile.NameOf(path), true, BundleFile.Urgent)
            || pool.GetAssetBundle(path) is not { } bundle) return;
        try
        {
            pool.UpdateObjPoolFromBundle(bundle, objPath, false, call_back_func);
        }
        catch (Exception e)
        {
            DownloadAgain(pool, pkg_name, path);
            Log.Error(Channel, "load assetbundle has exception :" + e.Message);
            Log.Error(Channel, "load assetbundle exception StackTrace:" + e.StackTrace);
            call_back_func?.Invoke();
        }
    }

    // ---- resources of the fight game

    /// <summary>Places a copy of a fight game's resource. The factory counts every load, so each one needs its own unload.</summary>
    public static void LoadFightGameAsset(int resId, PlacedCallback? call_back, object? param, SceneObject? parent)
    {
        var loading = ResourceFactory.CreateInstance(false).LoadResource(resId, resource =>
        {
            m_fightgame_resource_dict[resId] = resource;
            if (parent == null || resource?.InstantiateSceneObject(null) is not { } copy) return;
            copy.Transform.SetParent(parent.Transform, false);
            copy.Transform.ResetLocal();
            ZVUI.SetLayer(parent.Layer, copy.Transform, null);
            if (Callbacks.CanCall(call_back)) call_back(param, copy.Transform);
        });
        if (loading != null) s_fightGameLoads.Add(loading);
    }

    /// <summary>An unload without a load does nothing, because it would take the resource from a battle that uses it.</summary>
    public static void UnloadFightGameResource(int resId)
    {
        if (m_fightgame_resource_dict.GetValueOrDefault(resId) is { } resource && s_fightGameLoads.Remove(resource))
            ResourceFactory.Instance.UnLoadResource(resource);
    }

    /// <summary>The fight game's loader outlives a reload, and the new scripts know nothing of the old ones' loads.</summary>
    static void UnloadAllFightGameResources()
    {
        foreach (var resource in s_fightGameLoads) ResourceFactory.Instance.UnLoadResource(resource);
        s_fightGameLoads.Clear();
    }
}
