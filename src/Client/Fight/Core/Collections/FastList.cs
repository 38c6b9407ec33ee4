using System.Collections;

namespace ZorvGame;

/// <summary>
/// A list for hot loops, which iterate innerArray from 0 to Count - 1 directly. Indexes are not checked against Count, and
/// slots past Count may hold removed items.
/// </summary>
sealed class FastList<T> : FastEnumerable<T>, IEnumerable<T>
{
    const int DefaultCapacity = 8;

    public T[] innerArray;

    public FastList() : this(DefaultCapacity) { }

    public FastList(int StartCapacity)
    {
        innerArray = new T[StartCapacity];
        IsValueType = typeof(T).IsValueType;
    }

    /// <summary>Uses the given array without copying it until the list must grow. Clear therefore also clears the caller's array.</summary>
    public FastList(T[] StartArray)
    {
        innerArray = StartArray;
        Count = StartArray.Length;
    }

    public FastList(FastList<T> CopyList)
    {
        innerArray = new T[CopyList.innerArray.Length];
        CopyList.CopyTo(this);
    }

    public int Count { get; private set; }

    public int Capacity => innerArray.Length;

    /// <summary>True for value types, whose slots Clear doesn't need to zero.</summary>
    public bool IsValueType { get; }

    public T this[int index]
    {
        get => innerArray[index];
        set => innerArray[index] = value;
    }

    public void Add(T item)
    {
        EnsureCapacity(Count + 1);
        innerArray[Count++] = item;
    }

    public void AddRange(FastList<T> items) => AddRange(items.innerArray, 0, items.Count);

    public void AddRange(T[] items) => AddRange(items, 0, items.Length);

    public void AddRange(T[] items, int startIndex, int count)
    {
        EnsureCapacity(Count + count + 1);
        for (var i = 0; i < count; i++) innerArray[Count + i] = items[startIndex + i];
        Count += count;
    }

    public void EnsureCapacity(int min)
    {
        if (Capacity < min) Array.Resize(ref innerArray, Math.Max(Capacity * 2, min));
    }

    public bool Remove(T item)
    {
        var index = Array.IndexOf(innerArray, item, 0, Count);
        if (index < 0) return false;
        RemoveAt(index);
        return true;
    }

    public void RemoveAt(int index)
    {
        innerArray[index] = default!;
        Count--;
        if (index < Count) Array.Copy(innerArray, index + 1, innerArray, index, Count - index);
    }

    public void Clear()
    {
        if (!IsValueType) Array.Clear(innerArray);
        FastClear();
    }

    /// <summary>Sets the count to 0 without clearing the slots, so the old items are not garbage collected.</summary>
    public void FastClear() => Count = 0;

    public bool Contains(T item) => Array.IndexOf(innerArray, item, 0, Count) >= 0;

    public T[] ToArray() => innerArray.AsSpan(0, Count).ToArray();

    public T[] TrimmedArray => ToArray();

    public void CopyTo(FastList<T> target)
    {
        target.EnsureCapacity(Count);
        Array.Copy(innerArray, target.innerArray, Count);
        target.Count = Count;
    }

    public void Reverse() => Array.Reverse(innerArray, 0, Count);

    public void Enumerate(FastList<T> output)
    {
        output.FastClear();
        output.AddRange(this);
    }

    /// <summary>Enumerates the items, including those added during the enumeration.</summary>
    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < Count; i++) yield return innerArray[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => Count < 1 ? base.ToString()! : $"{base.ToString()}: {string.Join(", ", this)}";
}
