using System.Text;

namespace ZorvGame;

/// <summary>
/// The base of every table: it parses a text into raw cells, lets the table build its typed rows, and drops the cells.
/// Lookups hand out the stored rows, which callers must not change. Main thread only, except for the packer's own registry.
/// </summary>
abstract class CsvExWrapper
{
    protected readonly CsvEx m_csv = new();

    /// <summary>The stage that a table keyed by stage writes when it is saved.</summary>
    public int SaveKey = -1;

    string m_strOpenPath = "";

    public bool m_bLoaded { get; private set; }

    /// <summary>How many rows the last successful load had in its text.</summary>
    public int LoadedRows { get; private set; }

    /// <summary>The declared columns. Reading, saving and the packer all follow them.</summary>
    public abstract RowLayout Layout { get; }

    /// <summary>How many leading columns identify a row; 0 if rows may repeat. The packer refuses a repeated key.</summary>
    public virtual int KeyWidth => 0;

    public bool Load(byte[] bytes, Encoding encoding) => Load(new JGameStream(bytes), encoding);

    /// <summary>A table loads only once; later calls return true. After a failed load it is empty.</summary>
    public bool Load(JGameStream? stream, Encoding encoding)
    {
        if (m_bLoaded) return true;
        if (stream == null) return false;
        Clear();
        m_bLoaded = m_csv.Load(stream, encoding) && BuildRows();
        m_csv.Clear();
        return m_bLoaded;
    }

    /// <summary>
    /// For editors: loads again at each call, keeps the raw cells, and builds what rows it can from a text that doesn't parse.
    /// </summary>
    public bool Load(string path, Encoding encoding)
    {
        m_strOpenPath = path;
        Clear();
        var parsed = m_csv.Load(path, encoding);
        return BuildRows() && parsed;
    }

    /// <summary>An empty path means the file that the table was loaded from.</summary>
    public bool Save(string? path, Encoding encoding, bool createNew)
    {
        if (string.IsNullOrEmpty(path)) path = m_strOpenPath;
        if (path == "")
        {
            TableLog.Error("CSV_Save", "请传入保存路径，因为运行时load方式为 bytes");
            return false;
        }
        _Save();
        return m_csv.Save(path, encoding, createNew);
    }

    /// <summary>Closes the stream.</summary>
    public bool Save(Stream stream, Encoding encoding)
    {
        _Save();
        m_csv.Save(stream, encoding);
        return true;
    }

    public void SetTitle(string[] chineseNames, string[] englishNames, CsvEx.eTypes[] types) =>
        m_csv.SetCNameENameType(chineseNames, englishNames, types);

    public void ClearCsvEx() => m_csv.Clear();

    /// <summary>The number of raw rows, which is 0 after a load from bytes.</summary>
    public int GetFileNums() => m_csv.GetRows();

    public static string LoadStringWithComma(string text) => text.Replace(';', ',').Replace('；', ',');

    public static string SaveStringWithComma(string text) => text.Replace(',', ';');

    /// <summary>
    /// Writes the typed rows back as raw cells. A table that was never loaded takes its header from its declared columns.
    /// </summary>
    protected virtual void _Save()
    {
        m_csv.Clear();
        if (!m_csv.HasTitle) Layout.SetTitleOf(m_csv);
    }

    public virtual void Clear() => m_csv.Clear();

    /// <summary>Builds the typed rows from the raw cells. A <see cref="CellException"/> fails the whole load.</summary>
    protected virtual void _Load() { }

    bool BuildRows()
    {
        try
        {
            _Load();
            LoadedRows = m_csv.GetRows();
            return true;
        }
        catch (CellException e)
        {
            TableLog.Error(
                $"The table {GetType().Name} stays empty: data row {e.Row}, column {e.Column} ({Layout.NameAt(e.Column)}): {e.Message}");
            Clear();
            return false;
        }
    }
}
