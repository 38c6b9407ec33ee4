namespace Client.Resources.Update;

/// <summary>A file that has been saved and is still to be recorded in the manifests.</summary>
/// <param name="m_is_local">True when it came out of a shipped copy or a package archive, not by a download of its own.</param>
/// <param name="m_cost_time">Milliseconds from the start of its download until the save thread took it up.</param>
sealed record DownloadedAssetInfo(AssetInfo m_asset_info, bool m_is_local, long m_cost_time);
