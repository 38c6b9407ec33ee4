using System.Diagnostics.CodeAnalysis;

namespace Client.Diagnostics;

/// <summary>A queue that drops its oldest item when it is full, so that a dead collector can't use up the memory. Thread-safe.</summary>
sealed class NewestQueue<T>(int capacity = 1000)
{
    readonly Queue<T> _items = new();           // also the lock

    public int Count => _items.Count;

    public void Enqueue(T item)
    {
        lock (_items)
        {
            if (_items.Count == capacity) _items.Dequeue();
            _items.Enqueue(item);
        }
    }

    public bool TryDequeue([MaybeNullWhen(false)] out T item)
    {
        lock (_items) return _items.TryDequeue(out item);
    }

    public void Clear()
    {
        lock (_items) _items.Clear();
    }
}
