namespace Client.Resources.Update;

/// <summary>The server's file lists that the save thread has unpacked and the main thread hasn't merged yet.</summary>
sealed class UnpackedLists
{
    readonly Lock m_lock_temp_server_data = new();
    SvrFileDict? m_temp_server_file_data;

    public void Add(string package, SvrFilePkg files, FileSource source)
    {
        lock (m_lock_temp_server_data)
        {
            var pending = m_temp_server_file_data ??= new();
            pending.Source = source;
            pending.pkg!._Dict[package] = files;
        }
    }

    /// <summary>Takes all lists out; null if there are none.</summary>
    public SvrFileDict? Take()
    {
        lock (m_lock_temp_server_data)
        {
            var pending = m_temp_server_file_data;
            m_temp_server_file_data = null;
            return pending;
        }
    }
}
