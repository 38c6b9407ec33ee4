namespace ZorvGame;

/// <summary>A table with one kind of row, read and saved by its declared columns. The derived class decides where a row goes.</summary>
abstract class RowTable<TRow> : CsvExWrapper where TRow : class, new()
{
    public override RowLayout Layout => RowLayout.Of<TRow>();

    /// <summary>The rows that saving writes, in order. Most tables are never saved and write none.</summary>
    protected virtual IEnumerable<TRow> RowsToSave => [];

    /// <summary>The column that the error names when Add fails.</summary>
    protected virtual int FailingColumn => Math.Max(KeyWidth - 1, 0);

    /// <summary>Stores a row that was just read. False ends the load early; a FormatException fails it.</summary>
    protected abstract bool Add(TRow row);

    /// <summary>The object that the cells of this row are read into.</summary>
    protected virtual TRow CreateRow(int rowIndex) => new();

    protected override void _Load()
    {
        var layout = Layout;
        for (var i = 0; i < m_csv.GetRows(); i++)
        {
            var row = CreateRow(i);
            layout.Read(m_csv, i, row);
            try
            {
                if (!Add(row)) return;
            }
            catch (FormatException e)
            {
                throw new CellException(i, FailingColumn, e.Message);
            }
        }
    }

    protected override void _Save()
    {
        base._Save();
        foreach (var row in RowsToSave) Layout.Write(m_csv, row);
    }
}
