namespace ZorvGame;

/// <summary>A static pool of reusable objects, one for each type. Thread-safe.</summary>
static class ObjectPool<T> where T : new()
{
    /// <summary>Customises Rent: Find picks a suitable pooled object and Create makes a new one. Both run under the pool's lock.</summary>
    public interface IObject
    {
        T Create();

        bool Find(T t);
    }

    const int MaxPoolNum = 1024;

    static readonly List<T> s_Pool = new(8);     // oldest first; also the lock
    static int s_CounterCheck;                   // rented and not yet given back

    static ObjectPool() => ObjectPoolTracer.Register(typeof(T), () => s_CounterCheck, () => s_Pool.Count);

    public static T Rent(IObject? custom = null)
    {
        lock (s_Pool)
        {
            s_CounterCheck++;
            if (s_CounterCheck >= MaxPoolNum)
            {
                Debuger.LogError("", "Possible GC Alloc in ObjectPool<{0}>! Count={1}", typeof(T), s_CounterCheck);
                s_CounterCheck = 1;
            }
            for (var i = 0; i < s_Pool.Count; i++)
            {
                var item = s_Pool[i];
                if (custom != null && !custom.Find(item)) continue;
                s_Pool.RemoveAt(i);
                return item;
            }
            return custom == null ? new T() : custom.Create();
        }
    }

    /// <summary>Returns the object to the pool. It is ignored if the pool is full or already contains it.</summary>
    public static void Return(T obj)
    {
        if (obj is null)
        {
            Debuger.LogError("", "Returning Null object in ObjectPool{0}!", typeof(T));
            return;
        }
        lock (s_Pool)
        {
            if (s_Pool.Count >= MaxPoolNum || s_Pool.Contains(obj)) return;
            s_Pool.Add(obj);
            s_CounterCheck--;
        }
    }
}
