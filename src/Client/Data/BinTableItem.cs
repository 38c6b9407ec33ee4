namespace Client.Data;

/// <summary>One version of a table, as the server sent it. Scripts read and write all of it.</summary>
sealed class BinTableItem
{
    /// <summary>The version: ten times the sequence number that came with the table.</summary>
    public long m_data_seq;
    public int m_update_type;
    public byte[]? m_data;
}
