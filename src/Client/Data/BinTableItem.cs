namespace Client.Data;

/// One version of a table, as the server sent it. Scripts read and write all of it.
sealed class BinTableItem
{
    /// Ten times the number that came with the table.
    public long m_data_seq;
    public int m_update_type;
    public byte[]? m_data;
}
