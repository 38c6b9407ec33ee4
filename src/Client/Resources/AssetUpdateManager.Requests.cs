using Client.App;
using Client.Common.Files;
using Client.Data;
using Client.Diagnostics.Statistics;
using Client.Resources.Update;
using Engine.Frames;

namespace Client.Resources;

/// <summary>Asking for files, and asking again for those that failed.</summary>
static partial class AssetUpdateManager
{
    /// <summary>After this many attempts, a file is fetched from the backup server and the main server in turn.</summary>
    internal const int AttemptsOnMainServer = 4;

    /// <summary>After this many failed attempts, whoever can do without a file doesn't wait for it any longer.</summary>
    const int AttemptsUntilDoneWithout = 2;

    /// <summary>
    /// The seconds before the next attempt. Without a pause, a server that is away for a moment would use up all attempts, and a file that
    /// it lacks would hold back all others with its high priority.
    /// </summary>
    const double RetryPause = 1;

    /// <summary>The characters that stay as they are when a whole address is escaped, besides letters and digits.</summary>
    const string UrlMarks = "-._~:/?#[]@!$&'()*+,;=";

    /// <summary>Replaced while the save thread stands still. Any thread may add to its hand-over lists.</summary>
    static volatile PendingDownloads s_pending = new();

    /// <summary>
    /// Whether the asset can be read now. Unpacks a shipped zip if that is all it takes; otherwise it can start the download.
    /// </summary>
    public static bool IsAssetDownloaded(string? package, string? name, bool start_download, int priority)
    {
        if (GetAssetInfo(package, name) is not { } info) return false;
        if (info.m_is_local is LocalState.Saved or LocalState.Shipped || HasLocalTakeOver(info)) return true;
        if (!start_download) return false;
        TryDownLoadAsset(info, priority, need_check: false, add_load_size: true);
        return false;
    }

    /// <summary>Whether the asset is being downloaded, and several attempts have failed. The next ones go on in the background.</summary>
    internal static bool KeepsFailing(string package, string name) => GetAssetInfo(package, name) is { } info
        && s_pending.m_wait_download_list.TryGetValue(info.Identity, out var wanted)
        && wanted.Info.m_retry_times > AttemptsUntilDoneWithout;

    /// <summary>Requests a download. A second request for the same file only ever raises its priority.</summary>
    /// <param name="need_check">First try the shipped zip, if there is one.</param>
    /// <param name="add_load_size">The file's size counts in the total of GetUpdateProgress.</param>
    public static void TryDownLoadAsset(AssetInfo? info, int priority, bool need_check, bool add_load_size)
    {
        if (info == null || need_check && HasLocalTakeOver(info) || !HasSafeNames(info)) return;
        ProfileMgr.GetInstance().isDownloadRes = true;
        var isNew = !s_pending.m_wait_download_list.TryGetValue(info.Identity, out var wanted);
        if (wanted == null)
        {
            wanted = new(info);
            s_pending.m_wait_download_list[info.Identity] = wanted;
        }
        wanted.IsAwaited |= priority >= BundleFile.Urgent || !BinDatabase.LoginOver;
        if (add_load_size) s_stage.AddRequested(wanted, info.m_size);
        var keepsItsPlace = !isNew && (wanted.IsHeld || wanted.Info.m_priority >= priority);
        // A newer meta may have replaced the file on the server: the next attempt then asks for the new one.
        if (!keepsItsPlace || wanted.Info.m_md5 != info.m_md5) wanted.Info = info;
        if (keepsItsPlace) return;
        info.m_priority = priority;
        AssetDownloadManager.AddWaitList(info);
    }

    /// <summary>
    /// For a stored file that turned out to be damaged: deletes it and fetches it again. Until then it counts as missing.
    /// </summary>
    /// <param name="path">The asset's name, or its path with "/".</param>
    public static void AssetReDownload(string package, string path)
    {
        if (GetAssetInfo(package, path.Replace('/', '%')) is not { } info) return;
        // The file of a download that is under way may be the new one already.
        if (!s_pending.m_wait_download_list.ContainsKey(info.Identity)) CFileUtil.DeleteFile(GetAssetFullName(info));
        info.m_is_local = LocalState.Missing;
        TryDownLoadAsset(info, info.m_priority, need_check: false, add_load_size: true);
    }

    public static string GetRealUrl(AssetInfo info)
    {
        var further = info.m_retry_times - AttemptsOnMainServer;
        var isBackup = further > 0 && further % 2 == 1;
        var packages = s_packageSource;
        var files = s_fileSource;
        string server, key;
        if (info.m_asset_type == ASSET_TYPE.PKG)
        {
            server = isBackup ? packages.m_load_pkg_bak_url : packages.m_load_pkg_url;
            key = info.m_asset_name;
        }
        else
        {
            server = isBackup ? files.m_load_bak_url : files.m_load_url;
            key = GetAssetKey(info.m_pkg_name, info.m_asset_name);
        }
        // The files are then on the same server as the archives. It may have moved since their list came.
        if (IsPathAlone(server)) server = (ServerOf(packages.m_load_pkg_url) ?? files.Server ?? throw NoServer()) + server;
        // Every "%" is escaped too: in an asset's name it stands for "/", and "%ef" only looks like an escape.
        return string.Concat($"{server}/{info.m_pkg_name}/{key}.{info.m_timestamp}".EnumerateRunes().Select(static letter =>
            letter.IsAscii && UrlMarks.Contains((char)letter.Value) ? letter.ToString() : Uri.EscapeDataString(letter.ToString())));
    }

    static bool IsPathAlone(string address) => address.StartsWith('/');

    /// <summary>The address without its path; null if it names no server.</summary>
    static string? ServerOf(string address) =>
        !IsPathAlone(address) && Uri.TryCreate(address, UriKind.Absolute, out var parsed) ? parsed.GetLeftPart(UriPartial.Authority) : null;

    static InvalidOperationException NoServer() =>
        new("No server is known for single files: the game server's meta must name one in \"url\"");

    /// <summary>Takes the downloads that have ended from AssetDownloadManager.</summary>
    public static void DownloadedCallback(List<DownloadAssetInfo> downloads)
    {
        foreach (var download in downloads)
            if (s_pending.m_wait_download_list.TryGetValue(download.m_asset_info.Identity, out var wanted)) wanted.IsHeld = true;
        s_pending.m_handle_download_list.Add(downloads);
    }

    /// <summary>Sends the downloads that succeeded to the save thread, and the others to a new attempt.</summary>
    public static void HandleDownloadList()
    {
        TellDiskFull();
        var ended = s_pending.m_tmp_handle_download_list;
        ended.Clear();
        s_pending.m_handle_download_list.MoveTo(ended);
        if (ended.Count == 0) return;
        List<DownloadAssetInfo> arrived = [];
        List<AssetInfo> failed = [];
        foreach (var download in ended)
        {
            if (download.Status == ASSET_DOWNLOAD_STATUS.DOWNLOAD_SUC)
            {
                download.m_asset_info.m_priority = (int)PRE_DOWNLOAD_ORDER.HAS_DOWNLOADED;
                arrived.Add(download);
            }
            else failed.Add(download.m_asset_info);
        }
        AssetUpdateClient.AddDownloadedList(arrived);
        AddReDownLoadedList(failed);
    }

    /// <summary>Any thread may call.</summary>
    public static void AddReDownLoadedList(List<AssetInfo> failed) => s_pending.m_wait_redownload_list.Add(failed);

    /// <summary>Requests the failed files again, without end, unless the disk is full.</summary>
    public static void ProcessAssetsWaitReDownload()
    {
        if (m_disk_full) return;
        var pending = s_pending;
        pending.Failed.Clear();
        pending.m_wait_redownload_list.MoveTo(pending.Failed);
        foreach (var info in pending.Failed)
        {
            pending.Retries.Enqueue((info, Clock.RealTime + RetryPause));
            TellFailing(info);
        }
        // A listener may have ended or restarted the update meanwhile.
        var retries = s_pending.Retries;
        while (retries.TryPeek(out var next) && next.Due <= Clock.RealTime) RequestAgain(retries.Dequeue().Info);
    }

    /// <summary>
    /// One message stands for all files that fail at the same time. It is repeated, because its message box may
    /// be the player's only way to restart.
    /// </summary>
    static void TellFailing(AssetInfo info)
    {
        var wanted = s_pending.m_wait_download_list;
        if (!wanted.TryGetValue(info.Identity, out var failing) || !failing.MustTell(info.m_retry_times)) return;
        foreach (var other in wanted.Values) other.PutOffTelling(info.m_retry_times);
        failing.IsTold = true;
        MsgManager.Broadcast(MsgHelper.Action("system", "action_download_failing"));
    }

    static void RequestAgain(AssetInfo info)
    {
        if (!s_pending.m_wait_download_list.TryGetValue(info.Identity, out var wanted))
        {
            TryDownLoadAsset(info, (int)PRE_DOWNLOAD_ORDER.RE_DOWNLOAD, need_check: false, add_load_size: false);
            return;
        }
        wanted.IsHeld = false;
        wanted.Info.m_priority = (int)PRE_DOWNLOAD_ORDER.RE_DOWNLOAD;
        AssetDownloadManager.AddWaitList(wanted.Info);
    }
}
