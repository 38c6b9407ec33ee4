using Client.Common.Containers;

namespace ZorvGame;

/// <summary>A table that finds an entry by two numbers. The entries are its rows, or are made from them.</summary>
abstract class TwoKeyTable<TRow, TEntry> : RowTable<TRow> where TRow : class, new() where TEntry : class
{
    protected Dictionary<int, Dictionary<int, TEntry>> Entries { get; } = [];

    public override int KeyWidth => 2;

    public override void Clear()
    {
        base.Clear();
        Entries.Clear();
    }

    protected TEntry? Find(int first, int second) => Entries.Find(first).Find(second);

    protected bool Insert(int first, int second, TEntry entry, RepeatedKey onRepeat) =>
        onRepeat.Insert(Entries.GetOrCreate(first), second, entry);
}
