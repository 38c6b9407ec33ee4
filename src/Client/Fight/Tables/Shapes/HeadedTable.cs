namespace ZorvGame;

/// <summary>A table in which each record is a head row followed by child rows. A child row has a marker in its first column.</summary>
abstract class HeadedTable<THead, TChild>(string childMarker) : CsvExWrapper where THead : class, new() where TChild : new()
{
    public override RowLayout Layout =>
        field ??= new RowLayout(RowLayout.Of<THead>().Columns.UnionBy(RowLayout.Of<TChild>().Columns, column => column.Index));

    protected virtual IEnumerable<(THead Head, IEnumerable<TChild> Children)> RecordsToSave => [];

    protected virtual bool IsChild(int rowIndex) => m_csv.GetData(rowIndex, 0) == childMarker;

    /// <summary>A FormatException fails the load.</summary>
    protected abstract void AddChild(THead head, TChild child);

    /// <summary>Stores a record that has all its children. A FormatException fails the load.</summary>
    protected abstract void Store(THead head);

    /// <summary>Called for a child row that comes before any head row. Returns whether loading goes on.</summary>
    protected virtual bool OnOrphan(int rowIndex) => true;

    protected override void _Load()
    {
        var next = 0;
        while (next < m_csv.GetRows())
        {
            if (!IsChild(next)) next = LoadRecord(next);
            else if (OnOrphan(next)) next++;
            else return;
        }
    }

    protected override void _Save()
    {
        base._Save();
        foreach (var (head, children) in RecordsToSave)
        {
            RowLayout.Of<THead>().Write(m_csv, head);
            foreach (var child in children) m_csv.SetData(RowLayout.Of<TChild>().Write(m_csv, child!), 0, childMarker);
        }
    }

    /// <summary>Returns the index of the row after the record.</summary>
    int LoadRecord(int headIndex)
    {
        var head = new THead();
        RowLayout.Of<THead>().Read(m_csv, headIndex, head);
        var next = headIndex + 1;
        for (; next < m_csv.GetRows() && IsChild(next); next++)
        {
            object child = new TChild();
            RowLayout.Of<TChild>().Read(m_csv, next, child);
            At(next, 1, () => AddChild(head, (TChild)child));
        }
        At(headIndex, 0, () => Store(head));
        return next;
    }

    static void At(int row, int column, Action step)
    {
        try
        {
            step();
        }
        catch (FormatException e)
        {
            throw new CellException(row, column, e.Message);
        }
    }
}
