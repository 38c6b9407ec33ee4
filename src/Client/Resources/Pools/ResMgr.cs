using Client.App;
using Client.Common;
using Client.Diagnostics;
using Client.Presentation.Quality;
using Engine;
using Engine.Devices;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Resources.Pools;

/// <summary>
/// Loads, shares and releases the main game's assets through a table of named pools. An asset comes from a downloaded bundle,
/// after a download on demand, or from the built-in resources when no manifest lists its bundle. This file has the pool table
/// and the core load; the other files have the loads for each kind of asset. Main thread only.
/// </summary>
sealed partial class ResMgr
{
    internal const string Channel = "resources";

    /// <summary>In MB. A device with no more than this gets smaller pools.</summary>
    const int LittleMemory = 1024;

    public static RESOURCE_LEVEL resource_level = RESOURCE_LEVEL.high;

    /// <summary>The level folder inside the packages; it is "high" at every level.</summary>
    public static string resource_path = HighFolder;

    /// <summary>How many requests of one kind a pool may have in flight.</summary>
    public static int m_max_load_num = 5;

    public static bool m_has_init;

    /// <summary>Only scripts use it.</summary>
    public static bool IS_LOADING_DOWNLOAD;

    static Dictionary<string, ObjectPoolPro> s_pool_dic = [];
    static List<string> s_pool_keys = [];

    public static Dictionary<string, ObjectPoolPro> pool_dic => s_pool_dic;
    public static List<string> pool_keys => s_pool_keys;

    /// <summary>The pools in the order of the table.</summary>
    internal static ObjectPoolPro[] Pools { get; private set; } = [];

    public static void Init()
    {
        StaticInit();
        Manager.Helper.GetOrAdd<DynamicLoadHelp>();
        DynamicLoadHelp.Init();
    }

    /// <summary>Builds a fresh pool table. Bundles that are still in use move into it from the old one.</summary>
    public static void StaticInit()
    {
        InitResourceLevel();
        SwitchQualitySetting();
        ClearPathCaches();
        m_pre_download_dic.Clear();
        m_fightgame_resource_dict.Clear();
        _safeLoadDict.Clear();
        var old = s_pool_dic;
        Pools = MakePools(DeviceFacts.ReadsEtc2, DeviceFacts.SystemMemory);
        s_pool_dic = Pools.ToDictionary(pool => pool.m_pool_key);
        s_pool_keys = [.. s_pool_dic.Keys];
        foreach (var pool in Pools)
            if (old.TryGetValue(pool.m_pool_key, out var before)) pool.TakeOver(before);
        m_has_init = true;
    }

    internal static ObjectPoolPro[] MakePools(bool readsEtc2, int systemMemory)
    {
        var textures = IsLowProfileDevice() ? 50 : 70;
        if (!readsEtc2 && systemMemory <= LittleMemory) textures = 20;
        var figures = systemMemory > LittleMemory ? 5 : 1;
        return
        [
            Pool(POOL_TYPE.View, "ui", 10, evicts: false, rule: static (_, _) => true, keepsOpen: true),
            Pool(POOL_TYPE.Prefab, "ui", 60),
            Pool(POOL_TYPE.Effect, "3dui", 20),
            Pool(POOL_TYPE.Controller, "3dui", 5, evicts: false),
            Pool(POOL_TYPE.Charactor, "ui", 2),
            Pool(POOL_TYPE.GuideCharacter, "ui", 2),
            Pool(POOL_TYPE.Scene, "ui", 5, evicts: false),
            Pool(POOL_TYPE.BattleScene, "3dui", 3),
            Pool(POOL_TYPE.Texture, IconPackage, textures, rate: 10, rule: CheckIconCanRemove, release: RemoveIcon),
            Pool(POOL_TYPE.RawTexture, "ui", textures, rate: 10),
            Pool(POOL_TYPE.SLGCharactor, "3dui", 10),
            Pool(POOL_TYPE.Music, "music", 10, evicts: false),
            Pool(POOL_TYPE.Materials, "materials", 5, evicts: false),
            Pool(POOL_TYPE.Character_Sketch, "3dui", 5),
            Pool(POOL_TYPE.WalkPeople, "ui", 10),
            Pool(POOL_TYPE.UGUITexture, "ui", textures, rate: 10, evicts: false),
            Pool(POOL_TYPE.Map, "ui", 20, evicts: false, rule: CheckMapPoolTransCanRemove),
            Pool(POOL_TYPE.MapData, "mapdata", 60, evicts: false),
            Pool(POOL_TYPE.CityBubble, "ui", 60, evicts: false),
            Pool(POOL_TYPE.SpriteAtlas, "spriteatlas", 60, evicts: false, rule: CheckSpriteCanRemove),
            Pool(POOL_TYPE.Video, "video", 1, evicts: false),
            Pool(POOL_TYPE.CityBuilding, "ui", 35, rule: CheckPoolTransCanRemove),
            Pool(POOL_TYPE.Soldier, "ui", figures, rule: CheckPoolTransCanRemove),
            Pool(POOL_TYPE.Walker, "ui", 10, rule: CheckPoolTransCanRemove),
            Pool(POOL_TYPE.Hero, "ui", figures, rule: CheckPoolTransCanRemove),
            Pool(POOL_TYPE.Commander, "ui", figures, rule: CheckPoolTransCanRemove),
            Pool(POOL_TYPE.BattleSkill, "ui", 10, rule: CheckPoolTransCanRemove),
            Pool(POOL_TYPE.CommonAsset, "ui", 60, evicts: false),
            Pool(POOL_TYPE.MarchCommonAsset, "ui", 60, evicts: false),
            Pool(POOL_TYPE.Commander3D, "ui", 20),
            Pool(POOL_TYPE.RTSBattleEffect, "ui", 10),
            Pool(POOL_TYPE.RPGCharactor, "3dui", 2),
            Pool(POOL_TYPE.Atlas, "atlas", 2),
        ];

        static ObjectPoolPro Pool(string name, string package, int capacity, int rate = 1, bool evicts = true,
            ObjectPoolPro.CheckFunc? rule = null, ObjectPoolPro.HandFunc? release = null, bool keepsOpen = false) =>
                new(name, package, capacity, evicts, rate)
                {
                    check_can_remove = rule ?? ObjectPoolPro.DefaultCheckRemove,
                    remove_func = release ?? ObjectPoolPro.DefaultRemoveTrans,
                    KeepsOpenWindows = keepsOpen,
                };
    }

    public static void UnInit()
    {
        foreach (var pool in Pools) pool.UnInit();
        UnloadAllFightGameResources();
    }

    // ---- the resource level

    /// <summary>Follows the device level. The pools keep the capacities that they were built with.</summary>
    public static void InitResourceLevel()
    {
        if (DeviceManager.IsLowLevel()) resource_level = RESOURCE_LEVEL.low;
        else resource_level = DeviceManager.IsMediumLevel() ? RESOURCE_LEVEL.medium : RESOURCE_LEVEL.high;
        resource_path = HighFolder;
    }

    /// <summary>The engine counts its quality levels from the best one.</summary>
    public static void SwitchQualitySetting() => Graphics.QualityLevel = RESOURCE_LEVEL.high - resource_level;

    public static int GetResourceLevel() => (int)resource_level;

    public static string GetResourceLevelPath() => resource_path;

    public static bool IsLowProfileDevice() => resource_level == RESOURCE_LEVEL.low;

    public static bool IsMediumProfileDevice() => resource_level == RESOURCE_LEVEL.medium;

    public static bool IsHighProfileDevice() => resource_level == RESOURCE_LEVEL.high;

    // ---- the core load

    /// <summary>
    /// Returns the object if it is in the pool, or if a synchronous load finds it on the device; the callback has then run.
    /// Otherwise it returns null, and the callback runs when the object arrives. A pooled hit allocates nothing.
    /// </summary>
    /// <param name="path">The bundle path.</param>
    /// <param name="asset_name">Empty for the asset that is named like the last part of the path.</param>
    public static EngineObject? Load(string pool_key, string pkg_name, string path, Callback<EngineObject?>? call_back, bool is_syn,
        string? asset_name = "")
    {
        Dependent.DPResMgr.GetInstance();
        var objPath = ObjectPath(path, asset_name);
        if (!s_pool_dic.TryGetValue(pool_key, out var pool))
        {
            Log.Error(Channel, "load asset has not init !!");
            return null;
        }
        pool.UpdateAbObjHash(path, objPath);
        if (pool.GetObject(objPath, out var found))
        {
            call_back?.Invoke(found);
            return found.OrNull();            // the callback may have released it
        }
        UpdateObjPool(pool, pkg_name, path, objPath, Retry(pool_key, pkg_name, path, call_back, is_syn, asset_name), is_syn);
        pool.GetObject(objPath, out found);
        return found;
    }

    /// <summary>
    /// Makes the callback that repeats a load. It is a method of its own, because a lambda inside Load
    /// would allocate its closure on every hit.
    /// </summary>
    static Callback Retry(string pool_key, string pkg_name, string path, Callback<EngineObject?>? call_back, bool is_syn,
        string? asset_name) =>
        () => Load(pool_key, pkg_name, path, call_back, is_syn, asset_name);

    /// <summary>
    /// Takes a missing object one step further: download, open the bundle, or load the asset. The callback runs when that step is done.
    /// </summary>
    public static void UpdateObjPool(ObjectPoolPro pool_pro, string pkg_name, string path, string obj_path,
        Callback? call_back_func, bool is_syn)
    {
        var file = BundleFile.NameOf(path);
        if (!HasAssetKey(pkg_name, file))
        {
            pool_pro.UpdateObjPoolFromResource(obj_path, is_syn, call_back_func);
            return;
        }
        var priority = pool_pro.m_pool_key is POOL_TYPE.Music or POOL_TYPE.Effect ? BundleFile.Wished : BundleFile.Urgent;
        if (WaitsForDownload(pkg_name, path, file, priority, call_back_func)) return;

        // The callback of a synchronous step runs outside the try, so that its own failure doesn't count as a damaged bundle.
        var isDue = false;
        var done = is_syn ? () => isDue = true : call_back_func;
        try
        {
            if (pool_pro.GetAssetBundle(path) is { } bundle) pool_pro.UpdateObjPoolFromBundle(bundle, obj_path, is_syn, done);
            else pool_pro.UpdateAssetBundle(pkg_name, path, is_syn, done);

            // A damaged file is fetched anew. Its loads wait for that, unless every download so far was damaged.
            if (is_syn && !pool_pro.HasAssetBundle(path) && pool_pro.AddRetryCount(file) <= ObjectPoolPro.MostFailures)
                WaitsForDownload(pkg_name, path, file, priority, call_back_func);
        }
        catch (Exception e)
        {
            DownloadAgain(pool_pro, pkg_name, path);
            LogManager.CBLog(CB_LOG_TYPE.OTHER, "load assetbundle has exception :" + e.Message + e.StackTrace, null, immediate: false,
                only_did: false);
            LogManager.CBLog(CB_LOG_TYPE.OTHER, "load assetbundle exception StackTrace:" + e.StackTrace, null, immediate: false,
                only_did: false);
            isDue = pool_pro.AddRetryCount(file) <= ObjectPoolPro.MostFailures;
        }
        if (isDue) call_back_func?.Invoke();
    }

    /// <summary>False if the file is on the disk. Otherwise it is downloaded, and the callback runs when it has arrived.</summary>
    static bool WaitsForDownload(string package, string path, string file, int priority, Callback? callback)
    {
        if (AssetUpdateManager.IsAssetDownloaded(package, file, true, priority)) return false;
        DynamicLoadHelp.DownLoadPrefabPath(package, ReplaceString(path, "/", "%"), callback);
        return true;
    }

    /// <summary>Whether a load of this bundle has to wait for a download, even a synchronous one.</summary>
    internal static bool IsNotOnDiskYet(string package, string path)
    {
        var file = BundleFile.NameOf(path);
        return HasAssetKey(package, file) && !AssetUpdateManager.IsAssetDownloaded(package, file, false, BundleFile.Urgent);
    }

    static void DownloadAgain(ObjectPoolPro pool, string package, string path)
    {
        pool.CloseBundle(path);
        AssetUpdateManager.AssetReDownload(package, BundleFile.NameOf(path));
    }

    public static bool HasAssetKey(string pkg_name, string asset_name) => AssetUpdateManager.HasAssetKey(pkg_name, asset_name);
}
