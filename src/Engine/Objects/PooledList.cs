namespace Engine.Objects;

/// <summary>
/// A pooled list for a `using` block. Use it to iterate over a copy when callbacks may change the original. Main thread only.
/// </summary>
public readonly ref struct PooledList<T>
{
    static readonly Stack<List<T>> s_free = new();

    public readonly List<T> Items;

    PooledList(List<T> items) => Items = items;

    public static PooledList<T> Rent() => new(s_free.TryPop(out var list) ? list : []);

    public void Dispose()
    {
        Items.Clear();
        s_free.Push(Items);
    }
}
