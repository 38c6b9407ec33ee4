using Client.Common;
using Client.Common.Files;
using Client.Common.Timing;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;

namespace Client.Resources.Update;

/// <summary>The save thread: checks finished downloads and moves them into place, so that no frame waits for the disk.</summary>
static class AssetUpdateClient
{
    /// <summary>While the save thread's batch has more files than this, no download starts.</summary>
    const int BusyAbove = 4;

    /// <summary>How long the idle save thread sleeps before it looks whether it should end.</summary>
    const int IdleMilliseconds = 100;

    static readonly HandOver<DownloadAssetInfo> m_downloaded_list = new();

    /// <summary>The batch that is being saved. Changed under s_saving; its count is read without a lock.</summary>
    internal static readonly List<DownloadAssetInfo> save_to_disk_list = [];

    static readonly Lock s_saving = new();
    static Thread? m_save_file_thread;
    static AutoResetEvent? s_wake;
    static volatile bool s_isStopping;

    /// <summary>Scripts set it; nothing reads it.</summary>
    public static int save_max_count = 5;

    /// <summary>Whether the save thread has files to save.</summary>
    internal static bool HasWork => m_save_file_thread is { IsAlive: true } && (!m_downloaded_list.IsEmpty || save_to_disk_list.Count > 0);

    public static void Init()
    {
        save_max_count = 5;
        if (m_save_file_thread is { IsAlive: true }) return;
        s_isStopping = false;
        s_wake ??= new AutoResetEvent(false);
        m_save_file_thread = new Thread(ProcessAssetsLoading2SaveFile) { IsBackground = true, Name = "asset save" };
        m_save_file_thread.Start();
    }

    /// <summary>Waits for the file that is being saved, ends the thread and drops the files that it hasn't begun.</summary>
    internal static void Stop()
    {
        s_isStopping = true;
        s_wake?.Set();
        m_save_file_thread?.Join();
        m_save_file_thread = null;
        m_downloaded_list.Clear();
    }

    public static void AddDownloadedList(List<DownloadAssetInfo> downloads)
    {
        m_downloaded_list.Add(downloads);
        s_wake?.Set();
    }

    public static bool IsIOBusy() => save_to_disk_list.Count > BusyAbove;

    public static void SetSaveDiskCout(int count) => save_max_count = count;

    /// <summary>The save thread's loop. On another thread, as when a script calls it, it saves what is waiting and returns.</summary>
    public static void ProcessAssetsLoading2SaveFile()
    {
        while (GameUtil.IsPlaying && !AssetUpdateManager.m_disk_full && !s_isStopping)
        {
            lock (s_saving) SaveBatch();
            if (Thread.CurrentThread != m_save_file_thread) return;
            s_wake!.WaitOne(IdleMilliseconds);
        }
        Debuger.Log("[Download] Thread Stop");
    }

    static void SaveBatch()
    {
        m_downloaded_list.MoveTo(save_to_disk_list);
        if (save_to_disk_list.Count == 0) return;
        List<DownloadedAssetInfo> saved = [];
        List<AssetInfo> failed = [];
        var now = TimerManager.AccUnixTime;
        foreach (var download in save_to_disk_list)
        {
            if (s_isStopping) break;
            if (Save(download.m_asset_info)) saved.Add(new(download.m_asset_info, m_is_local: false, now - download.m_acc_begin_time));
            else if (!AssetUpdateManager.m_disk_full) failed.Add(download.m_asset_info);
            else
            {
                saved.Clear();
                break;
            }
        }
        save_to_disk_list.Clear();
        AssetUpdateManager.AddDownloadedInfoList(saved);
        AssetUpdateManager.AddReDownLoadedList(failed);
    }

    /// <summary>One file's error must not end the thread: nothing would be saved any more.</summary>
    static bool Save(AssetInfo info)
    {
        try
        {
            return AssetUpdateManager.MovePreAssetToDisk(info);
        }
        catch (Exception error)
        {
            if (DiskFull.Caused(error)) AssetUpdateManager.ReportDiskFull();
            CrashReportAgentManager.LogAndReport(error, "ProcessAssetsLoading2SaveFile Error!");
            return false;
        }
    }
}
