namespace Client.Resources.Update;

/// <summary>
/// The manifests that only the update at start-up needs, from Init to the end of CheckBaseFile. After that, the asset dictionary holds all
/// that they say.
/// </summary>
/// <param name="m_local_file_data">The files in the save folder.</param>
/// <param name="m_raw_file_data">The files that came with the client; null if it has no list of them.</param>
/// <param name="m_local_server_file_data">The files on the server.</param>
sealed record StartManifests(LocalPkgDict m_local_file_data, LocalPkgDict? m_raw_file_data, SvrFileDict m_local_server_file_data);
