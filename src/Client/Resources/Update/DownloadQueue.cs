namespace Client.Resources.Update;

/// <summary>
/// The files that wait for a download: highest priority first, then smallest first, then newest first. A file is in it once,
/// and keeps the place that it got when it was added, whatever happens to its entry later. Main thread only.
/// </summary>
sealed class DownloadQueue
{
    sealed record Place(AssetInfo Info, int Priority, long Size, long Number);

    /// <summary>The head of the queue is the end of the list, where removing is cheap.</summary>
    static readonly Comparer<Place> s_order = Comparer<Place>.Create(static (a, b) =>
        (a.Priority, b.Size, a.Number).CompareTo((b.Priority, a.Size, b.Number)));

    readonly List<Place> _places = [];
    readonly Dictionary<(string, string), Place> _byFile = [];
    long _added;

    public int Count => _places.Count;

    /// <summary>Index 0 is the head.</summary>
    public AssetInfo this[int index] => _places[^(index + 1)].Info;

    /// <summary>A file that is queued already moves only to a higher priority.</summary>
    public void Add(AssetInfo info)
    {
        if (_byFile.TryGetValue(info.Identity, out var earlier))
        {
            if (earlier.Priority >= info.m_priority) return;
            _places.RemoveAt(_places.BinarySearch(earlier, s_order));
        }
        var place = new Place(info, info.m_priority, info.m_size, _added++);
        _byFile[info.Identity] = place;
        _places.Insert(~_places.BinarySearch(place, s_order), place);
    }

    public void RemoveAt(int index)
    {
        _byFile.Remove(this[index].Identity);
        _places.RemoveAt(_places.Count - 1 - index);
    }

    public void Clear()
    {
        _places.Clear();
        _byFile.Clear();
    }
}
