using Client.Common.Json;
using Client.Data;
using Client.Diagnostics;
using Client.Resources.Update;

namespace Client.Resources;

/// <summary>Recording what has been saved, in the asset dictionary and in the manifests.</summary>
static partial class AssetUpdateManager
{
    static readonly HandOver<DownloadedAssetInfo> m_downloaded_info_list = new();
    static readonly List<DownloadedAssetInfo> m_tmp_downloaded_info_list = [];
    static readonly Lock m_lock_temp_server_data = new();

    /// <summary>The lists that the save thread has unpacked and the main thread hasn't merged yet.</summary>
    static SvrFileDict? m_temp_server_file_data;

    /// <summary>Any thread may call.</summary>
    public static void AddDownloadedInfoList(List<DownloadedAssetInfo> saved) => m_downloaded_info_list.Add(saved);

    /// <summary>Records the files that have been saved since the last call. From then on loaders find them.</summary>
    public static void ProcessAssetsFileInfoUpdate()
    {
        m_tmp_downloaded_info_list.Clear();
        m_downloaded_info_list.MoveTo(m_tmp_downloaded_info_list);
        if (m_tmp_downloaded_info_list.Count == 0) return;
        UpdateSeverFileData();
        foreach (var (info, isLocal, milliseconds) in m_tmp_downloaded_info_list)
        {
            UpdateAssetInfo(info);
            // A file from an archive or a shipped zip may also be downloading. Its entry stays in the wait list until that download ends.
            if (isLocal) continue;
            LogManager.CBLog(CB_LOG_TYPE.OTHER,
                $"[Download Success] asset name: {info.m_asset_name}, asset size: {info.m_size}, cost time: {milliseconds}", null,
                immediate: false, only_did: false);
            // A file that was counted in an earlier stage adds nothing, or the present stage would finish early.
            if (!m_wait_download_list.Remove(info.Identity, out var wanted) || wanted.CountedIn == 0)
                m_needful_assets_loaded_size += info.m_size;
            else if (wanted.CountedIn == s_stage) m_needful_assets_loaded_size += wanted.CountedSize;
        }
    }

    static void UpdateAssetInfo(AssetInfo info)
    {
        if (info.m_asset_type == ASSET_TYPE.FILE)
        {
            UpdateAssetInfoStatus(info, LocalState.Saved);
            FilesOf(m_update_file_data, info.m_pkg_name)[GetAssetKey(info.m_pkg_name, info.m_asset_name)] = AssetInfoToLocalItem(info);
            file_update++;
            return;
        }
        pkg_update = true;
        // A meta that came during the download may name a newer archive, which the device doesn't have yet.
        if (SvrMetaManager.GetMetaData()["pkg"]?[info.m_pkg_name] is not { IsTable: true } entry || Text(entry, "md5") != info.m_md5)
            return;
        if (m_local_pkg_data["pkg"] is not { IsTable: true }) m_local_pkg_data.SetField("pkg", new JSONObject(JSONObject.Type.OBJECT));
        m_local_pkg_data["pkg"]!.SetField(info.m_pkg_name, entry);
    }

    /// <summary>Hands the list of an unpacked archive from the save thread to the main thread.</summary>
    static void SaveServerFileList(JSONObject list, string package)
    {
        var files = new SvrFilePkg(list["file_list"]!.AsTable.ToDictionary(file => file.Key,
            file => ParseFileItem(new JSONObject(file.Value))));
        lock (m_lock_temp_server_data)
        {
            var pending = m_temp_server_file_data ??= new();
            m_load_url = pending.url = Text(list, "url");
            m_load_bak_url = pending.url_bak = Text(list, "url_bak");
            pending.pkg!._Dict[package] = files;
        }
    }

    /// <summary>
    /// After CheckBaseFile there is no server file list any more: new names still enter the dictionary, and the
    /// next start fetches the archive again.
    /// </summary>
    static void UpdateSeverFileData()
    {
        SvrFileDict? pending;
        lock (m_lock_temp_server_data) (pending, m_temp_server_file_data) = (m_temp_server_file_data, null);
        if (pending == null) return;
        foreach (var (package, files) in pending.pkg!._Dict)
        {
            foreach (var (key, item) in files._Dict.ToArray())
                if (AddAssetDict(ParseAssetInfo(item, package, key)) == null) files._Dict.Remove(key);
            if (m_local_server_file_data is not { } known) continue;
            (known.url, known.url_bak) = (pending.url, pending.url_bak);
            (known.pkg ??= new())._Dict[package] = files;
        }
    }
}
