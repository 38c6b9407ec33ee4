using Client.Common;
using Engine.Objects;

namespace Client.Resources.Older;

/// <summary>Ends the older loaders' waits for downloaded bundles.</summary>
sealed class DynamicLoadPrefabHelp : Behaviour
{
    static readonly DownloadWaits down_load_prefab_dic = new();

    /// <summary>Calls back once the path's bundle is on the disk, but not before the login.</summary>
    public static void DownLoadPrefabPath(string pkg_name, string prefab_path, Callback? func_callback) =>
        down_load_prefab_dic.Add(pkg_name, ResourceManager.BundleOf(prefab_path), func_callback);

    protected override void Step() => down_load_prefab_dic.Step();

    /// <summary>A reload cancels all downloads, so these waits would never end.</summary>
    protected override void OnDestroy() => down_load_prefab_dic.Clear();
}
