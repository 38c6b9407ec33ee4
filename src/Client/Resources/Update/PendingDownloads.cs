namespace Client.Resources.Update;

/// <summary>
/// All files between their request and their record in the manifests. AssetDownloadManager transfers a file. Then m_handle_download_list
/// takes it to the save thread, and m_downloaded_info_list from there to the manifests. If a step fails, m_wait_redownload_list takes it
/// back to AssetDownloadManager after a pause. Other threads only add to the three hand-over lists; the rest is the main thread's.
/// </summary>
sealed class PendingDownloads
{
    /// <summary>Every requested file, wherever it is on its way.</summary>
    public readonly Dictionary<(string, string), WantedAsset> m_wait_download_list = [];

    // Each hand-over list, with the list into which the main thread empties it.

    public readonly HandOver<DownloadAssetInfo> m_handle_download_list = new();
    public readonly List<DownloadAssetInfo> m_tmp_handle_download_list = [];

    public readonly HandOver<DownloadedAssetInfo> m_downloaded_info_list = new();
    public readonly List<DownloadedAssetInfo> m_tmp_downloaded_info_list = [];

    public readonly HandOver<AssetInfo> m_wait_redownload_list = new();
    public readonly List<AssetInfo> Failed = [];

    /// <summary>Failed files in their pause, with the real time at which it ends.</summary>
    public readonly Queue<(AssetInfo Info, double Due)> Retries = [];
}
