namespace Client.Resources.Update;

/// <summary>
/// The progress of one stage of the update, in bytes. Each requested file counts in one stage only. If it arrives after the next stage
/// has begun, it adds nothing there, or that stage would seem finished too early. Main thread only.
/// </summary>
sealed class UpdateStage
{
    public long m_needful_assets_total_size { get; private set; }
    public long m_needful_assets_loaded_size { get; private set; }

    public void AddRequested(WantedAsset wanted, long size)
    {
        if (wanted.Share?.Stage == this) return;
        wanted.Share = (this, size);
        m_needful_assets_total_size += size;
    }

    /// <param name="wanted">The file's request; null if nobody has requested it.</param>
    public void AddSaved(AssetInfo info, WantedAsset? wanted)
    {
        if (wanted?.Share is not { } share) m_needful_assets_loaded_size += info.m_size;
        else if (share.Stage == this) m_needful_assets_loaded_size += share.Size;
    }
}
