namespace ZorvGame;

/// <summary>A keyed table that also keeps every row, repeated ones too, in a list. It saves that list.</summary>
abstract class ListedTable<TKey, TRow>(RepeatedKey onRepeat) : KeyedTable<TKey, TRow>(onRepeat) where TKey : notnull
    where TRow : class, new()
{
    protected List<TRow> AllRows { get; } = [];

    protected override IEnumerable<TRow> RowsToSave => AllRows;

    public override void Clear()
    {
        base.Clear();
        AllRows.Clear();
    }

    protected override bool Add(TRow row)
    {
        AllRows.Add(row);
        return base.Add(row);
    }
}
