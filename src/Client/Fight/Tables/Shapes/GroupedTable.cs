using Client.Common.Containers;

namespace ZorvGame;

/// <summary>A table that keeps a list of rows, in file order, for each value of its first column.</summary>
abstract class GroupedTable<TRow> : RowTable<TRow> where TRow : class, new()
{
    protected Dictionary<int, List<TRow>> Groups { get; } = [];

    protected IEnumerable<TRow> RowsOfSaveKey => Groups.Find(SaveKey) ?? [];

    public override void Clear()
    {
        base.Clear();
        Groups.Clear();
    }

    protected override bool Add(TRow row)
    {
        Groups.GetOrCreate(Layout.KeyOf<int>(row, 0)).Add(row);
        return true;
    }
}
