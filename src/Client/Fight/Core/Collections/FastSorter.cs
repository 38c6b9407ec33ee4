namespace ZorvGame;

/// <summary>A sorted list with O(1) access to its smallest and largest item.</summary>
sealed class FastSorter<T>
{
    /// <summary>Returns a negative number if source sorts before other. The item being added is always passed as source.</summary>
    public delegate int SortCompare(T source, T other);

    const int defaultCapacity = 4;

    public static readonly SortCompare CompareWithIComparable = typeof(IComparable<T>).IsAssignableFrom(typeof(T))
        ? (source, other) => ((IComparable<T>)source!).CompareTo(other)
        : (source, other) => ((IComparable)source!).CompareTo(other);         // enums have only this form

    public SortCompare Comparer;

    // The sorted items start at index _offset. The free slots before it make inserting at the front cheap.
    T[] innerArray = new T[defaultCapacity];
    int _offset;

    public FastSorter() : this(CompareWithIComparable) { }

    public FastSorter(SortCompare comparer) => Comparer = comparer;

    public int Count { get; private set; }

    public void Add(T item)
    {
        Insert(item, PlaceOf(item));
        Count++;
    }

    int PlaceOf(T item)
    {
        int min = 0, max = Count;
        while (min < max)
        {
            var mid = min + (max - min) / 2;
            var order = Comparer(item, innerArray[mid + _offset]);
            if (order == 0) return mid + 1;
            if (order < 0) max = mid;
            else min = mid + 1;
        }
        return min;
    }

    void Insert(T item, int place)
    {
        var index = place + _offset;
        var end = Count + _offset;
        if (end == innerArray.Length && _offset == 0) Array.Resize(ref innerArray, innerArray.Length * 2);
        // Shift the shorter side, or the only side that has room.
        if (end == innerArray.Length || _offset > 0 && place < Count - place)
        {
            Array.Copy(innerArray, _offset, innerArray, _offset - 1, place);
            _offset--;
            index--;
        }
        else Array.Copy(innerArray, index, innerArray, index + 1, end - index);
        innerArray[index] = item;
    }

    public T PeekMin() => innerArray[GetIndex(0)];

    public T PeekMax() => innerArray[GetIndex(Count - 1)];

    public T PopMin()
    {
        var item = Take(0);
        _offset = Count == 0 ? 0 : _offset + 1;
        return item;
    }

    public T PopMax()
    {
        var item = Take(Count - 1);
        if (Count == 0) _offset = 0;
        return item;
    }

    T Take(int place)
    {
        var slot = GetIndex(place);
        var item = innerArray[slot];
        innerArray[slot] = default!;
        Count--;
        return item;
    }

    int GetIndex(int place) => Count > 0 ? place + _offset : throw new IndexOutOfRangeException("The sorter is empty: look at Count first");

    /// <summary>Empties the list. A fast clear doesn't zero the slots, so the old items are not garbage collected.</summary>
    public void Clear(bool fast = true)
    {
        if (!fast) Array.Clear(innerArray, _offset, Count);
        Count = 0;
        _offset = 0;
    }
}
