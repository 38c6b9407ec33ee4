namespace Client.City.Paths;

/// <summary>How an IndexedHeap orders its elements, and where it notes their places.</summary>
interface IHeapOrder<in T>
{
    bool IsLess(T first, T second);

    /// <summary>Called whenever the element gets a place in the heap; -1 when it is popped.</summary>
    void SetPlace(T element, int place);
}
