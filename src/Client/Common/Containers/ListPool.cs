namespace Client.Common.Containers;

/// <summary>A pool of empty lists. Release each list after use, and don't touch it afterwards. Main thread only.</summary>
static class ListPool<T>
{
    static readonly ObjectPool<List<T>> s_ListPool = new(null, list => list.Clear());

    public static List<T> Get() => s_ListPool.Get();

    public static void Release(List<T> toRelease) => s_ListPool.Release(toRelease);
}
