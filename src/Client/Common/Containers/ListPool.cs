namespace Client.Common.Containers;

/// <summary>Lends out empty lists. Whoever takes one gives it back and then lets go of it. Main thread only.</summary>
static class ListPool<T>
{
    static readonly ObjectPool<List<T>> s_ListPool = new(null, list => list.Clear());

    public static List<T> Get() => s_ListPool.Get();

    public static void Release(List<T> toRelease) => s_ListPool.Release(toRelease);
}
