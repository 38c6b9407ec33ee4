namespace ZorvGame;

/// <summary>A list that allocates its buffer on first use, starting with 32 slots.</summary>
sealed class BetterList<T>
{
    /// <summary>Returns a positive number if left sorts after right.</summary>
    public delegate int CompareFunc(T left, T right);

    public T[]? buffer;

    public int size;

    public int Count => size;

    public T this[int i]
    {
        get => StorageFor(i)[i];
        set
        {
            if (i > size) throw new IndexOutOfRangeException($"Can't write item {i} of a list of {size}: add the ones before it first");
            StorageFor(i)[i] = value;
            if (i == size) size++;
        }
    }

    T[] StorageFor(int i) => buffer == null || size == buffer.Length || i >= buffer.Length ? AllocateMore() : buffer;

    T[] AllocateMore()
    {
        var more = new T[buffer == null ? 32 : Math.Max(buffer.Length * 2, 32)];
        if (buffer != null && size > 0) buffer.CopyTo(more, 0);
        buffer = more;
        return more;
    }

    void Trim()
    {
        if (size == 0) buffer = null;
        else Array.Resize(ref buffer, size);
    }

    public void Add(T item)
    {
        StorageFor(size)[size] = item;
        size++;
    }

    /// <summary>Inserts the item, or appends it if the index is out of range.</summary>
    public void Insert(int index, T item)
    {
        if (index < 0 || index > size) index = size;
        var storage = StorageFor(size);
        Array.Copy(storage, index, storage, index + 1, size - index);
        storage[index] = item;
        size++;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public int IndexOf(T item) => buffer == null ? -1 : Array.IndexOf(buffer, item, 0, size);

    public bool Remove(T item)
    {
        var before = size;
        return RemoveAt(IndexOf(item)) < before;
    }

    /// <summary>Removes the item at the index, if any, and returns the new count.</summary>
    public int RemoveAt(int index)
    {
        if (buffer == null || index < 0 || index >= size) return size;
        size--;
        Array.Copy(buffer, index + 1, buffer, index, size - index);
        buffer[size] = default!;
        return size;
    }

    /// <summary>Removes and returns the last item, or the default value if the list is empty.</summary>
    public T? Pop()
    {
        if (buffer == null || size == 0) return default;
        var item = buffer[--size];
        buffer[size] = default!;
        return item;
    }

    /// <summary>Sets the count to 0. The buffer keeps its references to the old items.</summary>
    public void Clear() => size = 0;

    public void Release()
    {
        size = 0;
        buffer = null;
    }

    /// <summary>Trims the buffer and returns it without copying. Null if the list is empty.</summary>
    public T[]? ToArray()
    {
        Trim();
        return buffer;
    }

    /// <summary>A stable bubble sort. It is fast for lists that are nearly sorted.</summary>
    public void Sort(CompareFunc comparer)
    {
        var start = 0;
        for (var changed = true; changed;)
        {
            changed = false;
            for (var i = start; i < size - 1; i++)
            {
                if (comparer(buffer![i], buffer[i + 1]) > 0)
                {
                    (buffer[i], buffer[i + 1]) = (buffer[i + 1], buffer[i]);
                    changed = true;
                }
                // No swap yet, so everything up to here is sorted and the next pass can start just before this point.
                else if (!changed) start = Math.Max(i - 1, 0);
            }
        }
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; buffer != null && i < size; i++) yield return buffer[i];
    }
}
