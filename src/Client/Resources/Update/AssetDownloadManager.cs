using Client.App;
using Client.Common;
using Client.Common.Timing;
using Client.Diagnostics;
using Engine;

namespace Client.Resources.Update;

/// <summary>The queue of downloads: starts them within fixed limits, and watches them until they end. Main thread only.</summary>
static class AssetDownloadManager
{
    /// <summary>Two files of this many bytes or more never download together.</summary>
    const int m_can_download_tog_max_size = 5 << 20;

    const int max_download_thread_size = 2;

    /// <summary>Files up to this priority are background work, and share fewer workers.</summary>
    const int limited_download_priority = 0;

    const int max_limited_download_thread_size = 1;
    const int StallSeconds = 6;

    static readonly DownloadQueue m_wait_download_list = new();

    /// <summary>In the order of their start.</summary>
    internal static readonly List<DownloadAssetInfo> m_downloading_list = [];

    static readonly List<DownloadAssetInfo> s_finished = [];
    static long m_needful_assets_loading_size;
    static Callback<List<DownloadAssetInfo>>? m_downloaded_call_back;

    /// <summary>The machine's seconds since it was switched on. Unlike its clock, they can't be set.</summary>
    static long Uptime => Environment.TickCount64 / 1000;

    /// <summary>Whether a worker is still transferring.</summary>
    internal static bool IsTransferring =>
        m_downloading_list.Exists(static download => download.Status == ASSET_DOWNLOAD_STATUS.DOWNLOADING);

    public static void Init()
    {
        Manager.Helper.GetOrAdd<AssetDownloadHelper>();
        m_needful_assets_loading_size = 0;
    }

    /// <summary>Cancels the running downloads too: a worker left behind would keep its temporary file open.</summary>
    public static void UnInit()
    {
        m_wait_download_list.Clear();
        foreach (var download in m_downloading_list) download.m_download_helper.UnInit();
        m_downloading_list.Clear();
        m_needful_assets_loading_size = 0;
    }

    /// <summary>The callback's list is used again in the next frame.</summary>
    public static void SetDownLoadedCallback(Callback<List<DownloadAssetInfo>>? callback) => m_downloaded_call_back = callback;

    /// <summary>The bytes that the running downloads have received.</summary>
    public static long GetDownloadingSize() => m_needful_assets_loading_size;

    public static int GetWaitDownloadCount() => m_wait_download_list.Count;

    /// <summary>A file is transferred once, however often it is asked for: a running download answers the new request too.</summary>
    public static void AddWaitList(AssetInfo info)
    {
        foreach (var download in m_downloading_list)
            if (download.m_asset_info.Identity == info.Identity) return;
        if (AssetUpdateManager.HasSafeNames(info)) m_wait_download_list.Add(info);
    }

    internal static bool HasReachLimit() => m_downloading_list.Count >= max_download_thread_size;

    internal static bool HasReachLimitByPriority(int priority)
    {
        if (priority > limited_download_priority) return false;
        var limited = 0;
        foreach (var download in m_downloading_list)
            if (download.m_asset_info.m_priority <= limited_download_priority) limited++;
        return limited >= max_limited_download_thread_size;
    }

    internal static bool CanDownloadAsset(AssetInfo info) => m_downloading_list.Count + 1 != max_download_thread_size
        || info.m_size < m_can_download_tog_max_size || m_downloading_list[0].m_asset_info.m_size < m_can_download_tog_max_size;

    /// <summary>Starts at most one download.</summary>
    public static void ProcessAssetsWait2Downloading()
    {
        if (AssetUpdateManager.m_disk_full || HasReachLimit() || AssetUpdateClient.IsIOBusy()) return;
        var index = 0;
        while (index < m_wait_download_list.Count && !CanDownloadAsset(m_wait_download_list[index])) index++;
        if (index == m_wait_download_list.Count || HasReachLimitByPriority(m_wait_download_list[index].m_priority)) return;

        var download = new DownloadAssetInfo(m_wait_download_list[index])
        {
            m_begin_time = TimerManager.UnixTime,
            m_acc_begin_time = TimerManager.AccUnixTime,
            m_last_begin_time = Uptime,
        };
        download.m_asset_info.m_retry_times++;
        m_wait_download_list.RemoveAt(index);
        m_downloading_list.Add(download);
        download.m_download_helper.BeginDownLoad(download);
    }

    /// <summary>Hands the downloads that have ended or stalled to the callback. A stalled one still has the status DOWNLOADING.</summary>
    public static void ProcessAssetsDownloadingStatus()
    {
        if (m_downloading_list.Count == 0) return;
        m_needful_assets_loading_size = 0;
        s_finished.Clear();
        var now = Uptime;
        for (var index = m_downloading_list.Count - 1; index >= 0; index--)
        {
            var download = m_downloading_list[index];
            if (!HasEnded(download, now))
            {
                m_needful_assets_loading_size += download.m_loaded_size;
                continue;
            }
            download.m_download_helper.UnInit();
            m_downloading_list.RemoveAt(index);
            s_finished.Add(download);
        }
        m_downloaded_call_back?.Invoke(s_finished);
    }

    static bool HasEnded(DownloadAssetInfo download, long now)
    {
        switch (download.Status)
        {
            case ASSET_DOWNLOAD_STATUS.DOWNLOADING:
                return HasStalled(download, now);
            case ASSET_DOWNLOAD_STATUS.DOWNLOAD_SUC:
                return true;
            case ASSET_DOWNLOAD_STATUS.DOWNLOAD_FAILED:
                Log.Error(AssetUpdateManager.Channel, "-------------[Download]Fail Download:" + download.m_asset_info.m_asset_name);
                return true;
            case ASSET_DOWNLOAD_STATUS.DOWNLOAD_DISKFULL:
                AssetUpdateManager.ReportDiskFull();
                Log.Error(AssetUpdateManager.Channel, "-------------[Download]Disk Full:" + download.m_asset_info.m_asset_name);
                return true;
            default:
                return false;
        }
    }

    static bool HasStalled(DownloadAssetInfo download, long now)
    {
        if (now - download.m_last_begin_time <= StallSeconds) return false;
        var loaded = download.m_loaded_size;
        if (loaded != download.m_last_loaded_size)
        {
            download.m_last_begin_time = now;
            download.m_last_loaded_size = loaded;
            return false;
        }
        var text =
            $"[Download]Time Out Download:{download.m_asset_info.m_asset_name}, cost time:{TimerManager.UnixTime - download.m_begin_time}";
        Debuger.LogError(text);
        UDPSender.sendMessageOnlyDeviceid(text);
        return true;
    }
}
