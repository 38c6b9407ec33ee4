namespace Client.Resources.Update;

/// <summary>
/// One attempt to download a file. Its worker writes the loaded size and the status; all else belongs to the main thread.
/// </summary>
sealed class DownloadAssetInfo(AssetInfo info)
{
    public AssetInfo m_asset_info = info;
    public DownloadHelper m_download_helper = new();
    long _loadedSize;

    /// <summary>For scripts. A download goes to a file, never here.</summary>
    public byte[]? m_bytes;

    public long m_loaded_size
    {
        get => Volatile.Read(ref _loadedSize);
        set => Volatile.Write(ref _loadedSize, value);
    }

    /// <summary>The loaded size at m_last_begin_time.</summary>
    public long m_last_loaded_size;

    /// <summary>The start, in Unix seconds.</summary>
    public long m_begin_time;

    /// <summary>The start, in Unix milliseconds.</summary>
    public long m_acc_begin_time;

    /// <summary>When the download was last seen to make progress, in seconds since the machine was switched on.</summary>
    public long m_last_begin_time;

    /// <summary>A value of ASSET_DOWNLOAD_STATUS.</summary>
    public volatile int m_down_load_status;

    internal ASSET_DOWNLOAD_STATUS Status
    {
        get => (ASSET_DOWNLOAD_STATUS)m_down_load_status;
        set => m_down_load_status = (int)value;
    }
}
