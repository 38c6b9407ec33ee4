using Protocol.Messages;

namespace Client.Data;

/// <summary>A table whose rows are found by id.</summary>
sealed class IndexedTable<TTable, TRow>(string name, Func<TTable, List<TRow>> rowsOf) : ParsedTable<TTable>(name)
    where TTable : class where TRow : class, ITableRow
{
    Lazy<TTable?>? _table;                           // the table version that _rows indexes
    Lazy<Dictionary<int, TRow>?>? _rows;

    /// <summary>Null if there is no such row, or no table yet. Main thread only.</summary>
    public TRow? Find(int id) => TakeRows()?.Value is { } rows && rows.TryGetValue(id, out var row) ? row : null;

    /// <summary>
    /// Returns an action that parses and indexes the table ahead of Find. Call this on the main thread; the action may run on any thread.
    /// </summary>
    public Action Loading()
    {
        var rows = TakeRows();
        return () => _ = rows?.Value;
    }

    Lazy<Dictionary<int, TRow>?>? TakeRows()
    {
        if (Take() is var table && table != _table) (_table, _rows) = (table, table == null ? null : Indexing(table));
        return _rows;
    }

    Lazy<Dictionary<int, TRow>?> Indexing(Lazy<TTable?> table) => new(() => Index(table.Value));

    Dictionary<int, TRow>? Index(TTable? table)
    {
        if (table == null) return null;
        var list = rowsOf(table);
        var rows = new Dictionary<int, TRow>(list.Count);
        foreach (var row in list)
            if (!rows.TryAdd(row.id, row)) throw new InvalidDataException($"The table {Name} has two rows with the id {row.id}");
        return rows;
    }
}
