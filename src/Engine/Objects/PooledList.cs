namespace Engine.Objects;

/// <summary>A list on loan for the length of a block. For walks whose callbacks may change what is walked. Main thread only.</summary>
readonly ref struct PooledList<T>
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
