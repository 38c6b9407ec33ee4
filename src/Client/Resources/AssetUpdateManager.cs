using Client.App;
using Client.Common.Json;
using Client.Resources.Update;

namespace Client.Resources;

/// <summary>
/// Keeps the device's copy of the downloadable files up to date, and knows where each one lies. At start-up, LoadMeta fetches the
/// archives of the packages that have changed, then CheckBaseFile the single files marked ".force"; after that, a loader that asks
/// IsAssetDownloaded for a missing file gets it fetched in the background. Main thread only, unless a member says otherwise.
/// </summary>
/// <remarks>
/// What it knows is grouped by how long it lives. The asset dictionary, the package manifest and the update list last from one Init to the
/// next; StartManifests from Init to the end of CheckBaseFile; PendingDownloads from Init to UnInit; an UpdateStage from one
/// InitDownLoadSize to the next.
/// </remarks>
static partial class AssetUpdateManager
{
    internal const string Channel = "assets";

    static bool m_has_init;

    /// <summary>While it is set, nothing is downloaded or saved. Init and GoOnAfterDiskFull clear it. Any thread may read.</summary>
    public static volatile bool m_disk_full;

    /// <summary>Set by whichever thread found the disk full, until the main thread has told the client.</summary>
    static volatile bool s_isDiskFullUntold;

    /// <summary>The update list is saved in frames whose number is a multiple of this.</summary>
    public static int UpdateInterval { get; set; } = 200;

    /// <summary>Reads the manifests and starts the download machinery. Further calls do nothing until UnInit has run.</summary>
    public static void Init()
    {
        if (m_has_init) return;
        m_has_init = true;
        AssetUpdateClient.Stop();
        m_asset_dict.Clear();
        SetAssetPath();
        ClearDownloadData();
        m_disk_full = false;
        s_isDiskFullUntold = false;
        ReadManifests();
        Manager.Helper.GetOrAdd<AssetUpdateHelper>();
        AssetDownloadManager.Init();
        AssetUpdateClient.Init();
        AssetDownloadManager.SetDownLoadedCallback(DownloadedCallback);
    }

    /// <summary>
    /// Stops all downloads. What has been saved is recorded first, or the next start would fetch it again. Look-ups go on working.
    /// </summary>
    public static void UnInit()
    {
        AssetUpdateClient.Stop();
        if (m_has_init && !m_disk_full)
        {
            ProcessAssetsFileInfoUpdate();
            SaveLocalAssetsInfo();
        }
        ClearDownloadData();
        m_has_init = false;
    }

    /// <summary>Ends the workers and the save thread without writing anything.</summary>
    internal static void StopThreads()
    {
        AssetDownloadManager.UnInit();
        AssetUpdateClient.Stop();
    }

    public static void SetDiskFull() => m_disk_full = true;

    /// <summary>Any thread may call. The main thread broadcasts the message once, in its next step.</summary>
    internal static void ReportDiskFull()
    {
        if (!Interlocked.Exchange(ref m_disk_full, true)) s_isDiskFullUntold = true;
    }

    /// <summary>
    /// Starts the save thread again, and requests all that was on its way there. What still waits for its transfer keeps its place.
    /// </summary>
    internal static void GoOnAfterDiskFull()
    {
        if (!m_disk_full || !m_has_init) return;
        AssetUpdateClient.Stop();
        m_disk_full = false;
        s_isDiskFullUntold = false;
        AssetUpdateClient.Init();
        s_pending.m_handle_download_list.Clear();
        s_pending.m_wait_redownload_list.Clear();
        s_pending.Retries.Clear();
        foreach (var wanted in s_pending.m_wait_download_list.Values)
            if (wanted.IsHeld) RequestAgain(wanted.Info);
    }

    static void TellDiskFull()
    {
        if (!s_isDiskFullUntold) return;
        s_isDiskFullUntold = false;
        MsgManager.Broadcast(MsgHelper.Action("system", "action_disk_full"));
    }

    static void ClearDownloadData()
    {
        s_pending = new();
        InitDownLoadSize();
        AssetDownloadManager.UnInit();
    }

    // The server's JSON may lack a member, or hold another kind of value there.

    static string Text(JSONObject? json, string name) => json?[name] is { IsString: true } value ? value.str : "";

    static long Number(JSONObject? json, string name) => json?[name] is { IsNumber: true } value ? value.AsLong : 0;
}
