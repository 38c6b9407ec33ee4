namespace Client.Data;

/// <summary>What compiled code has read of a table. Stays the same object, so readers may keep it.</summary>
sealed class TableItem
{
    /// <summary>0 until there is a version.</summary>
    public long m_data_seq;

    /// <summary>None until there is a version, and after a reader has parsed it.</summary>
    public byte[]? m_data;
}
