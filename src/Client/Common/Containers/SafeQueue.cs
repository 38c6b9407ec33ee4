namespace Client.Common.Containers;

/// <summary>First in, first out, for any number of threads.</summary>
sealed class SafeQueue<T>
{
    readonly Queue<T> m_queue = new();           // also the lock

    public int Count
    {
        get
        {
            lock (m_queue) return m_queue.Count;
        }
    }

    public void Push(T t)
    {
        lock (m_queue) m_queue.Enqueue(t);
    }

    /// <summary>False, and nothing is queued, when max items are waiting.</summary>
    public bool LimitPush(T t, int max)
    {
        lock (m_queue)
        {
            if (m_queue.Count >= max) return false;
            m_queue.Enqueue(t);
            return true;
        }
    }

    /// <summary>The oldest item, or the default value at once when there is none.</summary>
    public T? Pop()
    {
        lock (m_queue) return m_queue.TryDequeue(out var oldest) ? oldest : default;
    }

    public void Clear()
    {
        lock (m_queue) m_queue.Clear();
    }
}
