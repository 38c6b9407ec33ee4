using Client.App;
using Client.Common.Json;
using Client.Data;
using Client.Diagnostics;
using Client.Resources.Update;

namespace Client.Resources;

/// <summary>Recording what has been saved, in the asset dictionary and in the manifests.</summary>
static partial class AssetUpdateManager
{
    static readonly UnpackedLists s_unpackedLists = new();

    /// <summary>Any thread may call.</summary>
    public static void AddDownloadedInfoList(List<DownloadedAssetInfo> saved) => s_pending.m_downloaded_info_list.Add(saved);

    /// <summary>Records the files that have been saved since the last call. From then on loaders find them.</summary>
    public static void ProcessAssetsFileInfoUpdate()
    {
        var saved = s_pending.m_tmp_downloaded_info_list;
        saved.Clear();
        s_pending.m_downloaded_info_list.MoveTo(saved);
        if (saved.Count == 0) return;
        UpdateSeverFileData();
        foreach (var (info, isLocal, milliseconds) in saved)
        {
            UpdateAssetInfo(info);
            // A file from an archive or a shipped zip may also be downloading. Its entry stays in the wait list until that download ends.
            if (isLocal) continue;
            LogManager.CBLog(CB_LOG_TYPE.OTHER,
                $"[Download Success] asset name: {info.m_asset_name}, asset size: {info.m_size}, cost time: {milliseconds}", null,
                immediate: false, only_did: false);
            s_pending.m_wait_download_list.Remove(info.Identity, out var wanted);
            s_stage.AddSaved(info, wanted);
            if (wanted is { IsTold: true }) MsgManager.Broadcast(MsgHelper.Action("system", "action_download_arrived"));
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
        var address = Text(list, "url");
        var source = new FileSource(address, Text(list, "url_bak"),
            IsPathAlone(address) ? ServerOf(s_packageSource.m_load_pkg_url) : null);
        s_fileSource = source;
        s_unpackedLists.Add(package, files, source);
    }

    /// <summary>
    /// After CheckBaseFile there is no server file list any more: new names still enter the dictionary, and the
    /// next start fetches the archive again.
    /// </summary>
    static void UpdateSeverFileData()
    {
        if (s_unpackedLists.Take() is not { } pending) return;
        foreach (var (package, files) in pending.pkg!._Dict)
        {
            foreach (var (key, item) in files._Dict.ToArray())
                if (AddAssetDict(ParseAssetInfo(item, package, key)) == null) files._Dict.Remove(key);
            if (s_startManifests?.m_local_server_file_data is not { } known) continue;
            known.Source = pending.Source;
            (known.pkg ??= new())._Dict[package] = files;
        }
    }
}
