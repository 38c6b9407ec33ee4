namespace Client.Net.Connections;

/// <summary>A thread-safe FIFO queue.</summary>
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

    /// <summary>Queues the item unless max items are already waiting. Returns whether it was queued.</summary>
    public bool LimitPush(T t, int max)
    {
        lock (m_queue)
        {
            if (m_queue.Count >= max) return false;
            m_queue.Enqueue(t);
            return true;
        }
    }

    /// <summary>Dequeues the oldest item. Returns the default value without blocking if the queue is empty.</summary>
    public T? Pop()
    {
        lock (m_queue) return m_queue.TryDequeue(out var oldest) ? oldest : default;
    }

    public void Clear()
    {
        lock (m_queue) m_queue.Clear();
    }
}
