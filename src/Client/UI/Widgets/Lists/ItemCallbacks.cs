namespace Client.UI.Widgets.Lists;

/// <summary>The callbacks that a script has registered with a list. The script names one by its id when it adds entries.</summary>
sealed class ItemCallbacks<T> where T : Delegate
{
    readonly List<T?> _all = [];

    /// <summary>Returns the callback's id.</summary>
    public int Add(T? callback, bool clearExists = false)
    {
        if (clearExists) Clear();
        _all.Add(callback);
        return _all.Count - 1;
    }

    public void Clear() => _all.Clear();

    /// <summary>Null for an unknown id.</summary>
    public T? this[int id] => (uint)id < (uint)_all.Count ? _all[id] : null;
}
