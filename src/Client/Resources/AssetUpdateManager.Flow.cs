using Client.App;
using Client.Common.Json;
using Client.Data;
using Client.Resources.Pools;
using Client.Resources.Update;
using Engine;

namespace Client.Resources;

/// <summary>The two stages of the update at start-up, and their progress.</summary>
static partial class AssetUpdateManager
{
    const string m_base_pkg_name = "base";

    // Where archives and single files are fetched. The save thread sets the last two.
    static string m_load_pkg_url = "", m_load_pkg_bak_url = "";
    static volatile string m_load_url = "", m_load_bak_url = "";

    static string m_pkg_version = "", m_base_version = "";

    // In bytes, since InitDownLoadSize.
    static int m_needful_assets_total_size, m_needful_assets_loaded_size;

    /// <summary>The number of the stage whose progress is being counted. InitDownLoadSize begins the next one.</summary>
    static int s_stage = 1;

    /// <summary>An archive has been recorded since the package manifest was last saved.</summary>
    static bool pkg_update;

    /// <summary>Set when the archive of the package "base" is requested.</summary>
    public static bool NeedReloadBase { get; set; }

    /// <summary>The first stage: requests the archive of each package that the server's meta shows to have changed.</summary>
    public static void LoadMeta()
    {
        InitDownLoadSize();
        var meta = SvrMetaManager.GetMetaData();
        if (meta["pkg"] is not { IsTable: true } packages) return;
        (m_load_pkg_url, m_load_pkg_bak_url) = (Text(meta, "url"), Text(meta, "url_bak"));
        (m_pkg_version, m_base_version) = (Text(meta, "version"), Text(meta, "base_version"));

        // What the device holds can't be compared with the packages of another environment.
        string environment = EnvironmentName == "num" ? "op" : EnvironmentName;
        bool isComparable = environment == "online" || m_load_pkg_url.Contains($"_{environment}/", StringComparison.Ordinal);
        foreach (string package in packages.keys)
        {
            var archive = ParseAssetPkgInfo(packages[package], package, $"{package}.{m_base_version}.zip");
            if (AddAssetDict(archive) == null || isComparable && !NeedUpdatePkgAsset(packages[package], package)) continue;
            if (Number(meta, "reload_flag") == 1 && BinDatabase.LoginOver)
            {
                MsgManager.BroadcastToLua(MsgHelper.Action("user", "action_system_reload"), "nothing");
                return;
            }
            UpdateAssetToLocal(archive);
        }
        Log.Info(Channel,
            $"Packages of version {m_pkg_version}: {m_wait_download_list.Count} to download, {m_needful_assets_total_size} bytes");
    }

    /// <summary>Whether the package's list on the server differs from the one that the device has unpacked.</summary>
    public static bool NeedUpdatePkgAsset(JSONObject? entry, string package) =>
        m_local_pkg_data["pkg"]?[package]?["op_md5"] is not { IsString: true } held || held.str != Text(entry, "op_md5");

    static void UpdateAssetToLocal(AssetInfo archive)
    {
        if (archive.m_pkg_name == m_base_pkg_name) NeedReloadBase = true;
        TryDownLoadAsset(archive, archive.m_priority, need_check: false, add_load_size: true);
    }

    /// <summary>Makes the meta's version the one that is saved in the settings and goes out with requests.</summary>
    public static void UpdatePkgVersion()
    {
        ConfigUtil.SetMetaVersion(m_pkg_version);
        SvrMetaManager.MetaVersion = m_pkg_version;
    }

    /// <summary>
    /// The second stage: enters all of the server's files into the dictionary, and requests the missing ones that are marked ".force",
    /// whose key starts with one of their package's prefixes, or that the device has lost.
    /// </summary>
    public static void CheckBaseFile(Dictionary<string, List<string>>? prefixes)
    {
        if (m_local_server_file_data is not { } serverFiles) return;
        if (m_local_file_data != null) Merge2MetaJson(m_local_file_data, m_update_file_data);
        if (serverFiles.pkg != null)
        {
            (m_load_url, m_load_bak_url) = (serverFiles.url, serverFiles.url_bak);
            foreach (var (package, files) in serverFiles.pkg._Dict.ToArray())
                CheckPackage(package, files?._Dict ?? [], prefixes?.GetValueOrDefault(package));
        }
        if (pkg_update) SavePackageManifests(serverFiles);
        pkg_update = false;
        m_local_file_data = m_raw_file_data = null;
        m_local_server_file_data = null;
        lock (m_lock_temp_server_data) m_temp_server_file_data = null;
        ResMgr.ReleaseOutdatedBundles();
        Log.Info(Channel, $"Base files: {m_wait_download_list.Count} to download, {m_needful_assets_total_size} bytes");
    }

    static void CheckPackage(string package, Dictionary<string, SvrFileItem> files, List<string>? prefixes)
    {
        var stored = ListStored(package);
        foreach (var (key, item) in files)
        {
            if (item == null || AddAssetDict(ParseAssetInfo(item, package, key)) is not { } info) continue;
            InitAssetInfoStatus(info, stored);
            if (info.m_is_local is LocalState.Saved or LocalState.Shipped || HasLocalTakeOver(info)) continue;
            if (HasFeature(key, FEATURE_FORCE) || NeedLoadData(prefixes, key) || WasHeld(info))
                TryDownLoadAsset(info, info.m_priority, need_check: false, add_load_size: true);
        }
    }

    /// <summary>Whether the key starts with one of the prefixes.</summary>
    public static bool NeedLoadData(List<string>? prefixes, string key)
    {
        if (prefixes == null) return false;
        foreach (string prefix in prefixes)
            if (key.StartsWith(prefix, StringComparison.Ordinal)) return true;
        return false;
    }

    /// <summary>In bytes. The current value includes what the running downloads have received.</summary>
    public static void GetUpdateProgress(out int current, out int total)
    {
        current = m_needful_assets_loaded_size + AssetDownloadManager.GetDownloadingSize();
        total = m_needful_assets_total_size;
    }

    /// <summary>Whether all that was requested since InitDownLoadSize has been saved.</summary>
    public static bool IsFinishedBaseUpdate() => m_needful_assets_loaded_size >= m_needful_assets_total_size;

    public static void InitDownLoadSize()
    {
        m_needful_assets_total_size = m_needful_assets_loaded_size = 0;
        s_stage++;
    }
}
