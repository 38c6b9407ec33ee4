using Client.Common;
using Engine.Content;
using Engine.Frames;
using Engine.Objects;

namespace Client.Resources.Pools;

/// <summary>
/// Keeps the pools moving: each frame it ends the waits for downloaded files, releases icons, and steps every pool's queues.
/// </summary>
sealed class DynamicLoadHelp : Behaviour
{
    const int IconInterval = 10;            // frames

    static readonly DownloadWaits down_load_prefab_dic = new();
    static readonly List<string> unload_icon_list = [];
    static readonly HashSet<string> set_unload_icon = [];

    /// <summary>Drops the waits and requests of an earlier run.</summary>
    public static void Init()
    {
        down_load_prefab_dic.Clear();
        unload_icon_list.Clear();
    }

    /// <summary>
    /// Calls back once the bundle's file is on the disk, but not before the login. The caller queues the download itself.
    /// </summary>
    /// <param name="prefab_path">The bundle path with "%" for "/".</param>
    public static void DownLoadPrefabPath(string pkg_name, string prefab_path, Callback? func_callback) =>
        down_load_prefab_dic.Add(pkg_name, prefab_path + AssetBundle.Ending, func_callback);

    public static void AddUnloadIcon(string icon_name) => unload_icon_list.Add(icon_name);

    protected override void Step()
    {
        down_load_prefab_dic.Step();
        if (Clock.Frame % IconInterval == 0 && unload_icon_list.Count > 0) UnloadIcons();
        var pools = ResMgr.Pools;
        for (var i = 0; i < pools.Length; i++) pools[i].Step(ResMgr.m_max_load_num);
    }

    static void UnloadIcons()
    {
        set_unload_icon.Clear();
        foreach (var name in unload_icon_list) set_unload_icon.Add(name);
        unload_icon_list.Clear();
        foreach (var name in set_unload_icon) ResMgr.UnLoadIcon(name);
    }
}
