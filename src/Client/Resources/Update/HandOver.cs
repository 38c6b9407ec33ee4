namespace Client.Resources.Update;

/// <summary>A list that any thread adds to and one thread empties.</summary>
sealed class HandOver<T>
{
    readonly Lock _gate = new();
    readonly List<T> _items = [];

    public bool IsEmpty
    {
        get
        {
            lock (_gate) return _items.Count == 0;
        }
    }

    public void Add(List<T> items)
    {
        lock (_gate) _items.AddRange(items);
    }

    /// <summary>Moves all items to the end of the target.</summary>
    public void MoveTo(List<T> target)
    {
        lock (_gate)
        {
            target.AddRange(_items);
            _items.Clear();
        }
    }

    public void Clear()
    {
        lock (_gate) _items.Clear();
    }
}
