/*
 * Stores rows in a dictionary, while the subclass chooses the key type and, through onRepeat, what
 * happens to a repeated key.
 */
namespace ZorvGame;

/// <summary>A table that finds each row by its first column.</summary>
abstract class KeyedTable<TKey, TRow>(RepeatedKey onRepeat) : RowTable<TRow> where TKey : notnull where TRow : class, new()
{
    protected Dictionary<TKey, TRow> Rows { get; } = [];

    public override int KeyWidth => 1;

    public override void Clear()
    {
        base.Clear();
        Rows.Clear();
    }

    /// <summary>
    /// Override this when the key isn't the first column, as PreLoadCsv does to number its rows
    /// from 0.
    /// </summary>
    protected virtual TKey KeyOf(TRow row) => Layout.KeyOf<TKey>(row, 0);

    protected override bool Add(TRow row) => onRepeat.Insert(Rows, KeyOf(row), row);
}
