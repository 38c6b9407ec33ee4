namespace Client.Data;

/// <summary>Database's cached version of a table. The object is updated in place, so readers may keep it.</summary>
sealed class TableItem
{
    /// <summary>The version number, or 0 until a version has arrived.</summary>
    public long m_data_seq;

    /// <summary>The table's bytes. Null until a version has arrived, and again after a reader has parsed them.</summary>
    public byte[]? m_data;
}
