using Protocol.Messages;

namespace Client.Data;

/// <summary>A table whose rows are found by id. It is parsed and indexed in one go.</summary>
sealed class IndexedTable<TTable, TRow>(string name, Func<TTable, List<TRow>> rowsOf)
    : LazyTable<IndexedTable<TTable, TRow>.Content>(name)
    where TTable : class where TRow : class, ITableRow
{
    /// <summary>The parsed table, or null if it hasn't arrived. Main thread only.</summary>
    public TTable? Get() => Take()?.Value?.Table;

    /// <summary>Null if there is no such row, or no table yet. It throws if two rows of the table share an id. Main thread only.</summary>
    public TRow? Find(int id)
    {
        if (Take()?.Value is not { } content) return null;
        if (content.SharedId is { } shared) throw new InvalidDataException($"The table {Name} has two rows with the id {shared}");
        return content.Rows.GetValueOrDefault(id);
    }

    /// <summary>
    /// Returns an action that reads the table ahead of Find. Call this on the main thread; the action may run on any thread.
    /// </summary>
    public Action Loading()
    {
        var content = Take();
        return () => _ = content?.Value;
    }

    protected override Content? Read(byte[] bytes)
    {
        if (Parse<TTable>(bytes) is not { } table) return null;
        var list = rowsOf(table);
        var rows = new Dictionary<int, TRow>(list.Count);
        int? sharedId = null;
        foreach (var row in list)
            if (!rows.TryAdd(row.id, row)) sharedId ??= row.id;
        return new Content(table, rows, sharedId);
    }

    /// <param name="SharedId">The first id that two rows share, or null.</param>
    internal sealed record Content(TTable Table, Dictionary<int, TRow> Rows, int? SharedId);
}
