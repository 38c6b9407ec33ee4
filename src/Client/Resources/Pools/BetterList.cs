namespace Client.Resources.Pools;

/// <summary>The list type of the older pools and icons. The fight game has another one of this name.</summary>
sealed class BetterList<T>
{
    readonly List<T> _items = [];

    public int size => _items.Count;

    public T this[int i]
    {
        get => _items[i];
        set => _items[i] = value;
    }

    public void Add(T item) => _items.Add(item);

    public bool Contains(T item) => _items.Contains(item);

    public bool Remove(T item) => _items.Remove(item);

    public void RemoveAt(int index) => _items.RemoveAt(index);

    public void Clear() => _items.Clear();
}
