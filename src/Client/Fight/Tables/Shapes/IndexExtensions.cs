using System.Runtime.InteropServices;

namespace ZorvGame;

static class IndexExtensions
{
    /// <summary>Like GetValueOrDefault, without its call through an interface: battles look rows up many times in each step.</summary>
    public static TValue? Find<TKey, TValue>(this Dictionary<TKey, TValue>? index, TKey key) where TKey : notnull where TValue : class =>
        index != null && index.TryGetValue(key, out var value) ? value : null;

    /// <summary>The first row whose value equals the wanted one. Pass a static lambda, so that the search allocates nothing.</summary>
    public static TRow? FirstWith<TRow>(this List<TRow>? rows, Func<TRow, int> valueOf, int wanted) where TRow : class
    {
        foreach (var row in CollectionsMarshal.AsSpan(rows))
            if (valueOf(row) == wanted) return row;
        return null;
    }

    /// <summary>Equal rows keep their order, so that saving twice gives the same text.</summary>
    public static List<TRow> SortInPlace<TRow>(this List<TRow> rows, Func<TRow, long> order)
    {
        rows.OrderBy(order).ToArray().CopyTo(CollectionsMarshal.AsSpan(rows));
        return rows;
    }
}
