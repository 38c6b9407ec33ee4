namespace Client.Data;

/// What compiled code has read of a table. Stays the same object, so readers may keep it.
sealed class TableItem
{
    /// 0 until there is a version.
    public long m_data_seq;

    /// None until there is a version, and after a reader has parsed it.
    public byte[]? m_data;
}
