using Engine;

namespace Client.Common.Containers;

/// <summary>A pool of reusable objects. Get returns the most recently released one. Main thread only.</summary>
sealed class ObjectPool<T>(Action<T>? actionOnGet, Action<T>? actionOnRelease) where T : class, new()
{
    readonly Stack<T> m_Stack = new();

    /// <summary>The number of objects that the pool has created.</summary>
    public int countAll { get; private set; }

    public int countActive => countAll - countInactive;

    public int countInactive => m_Stack.Count;

    public T Get()
    {
        if (!m_Stack.TryPop(out var item))
        {
            item = new T();
            countAll++;
        }
        actionOnGet?.Invoke(item);
        return item;
    }

    public void Release(T element)
    {
        var isBack = m_Stack.TryPeek(out var top) && ReferenceEquals(top, element);
        if (isBack) Log.Error("pool", "Internal error. Trying to destroy object that is already released to pool.");
        actionOnRelease?.Invoke(element);
        // An object released twice is stored only once, or two callers would get the same object.
        if (!isBack) m_Stack.Push(element);
    }
}
