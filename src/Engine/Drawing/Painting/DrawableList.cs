using System.Runtime.InteropServices;
using Engine.Scenes;

namespace Engine.Drawing.Painting;

/// <summary>The enabled drawables in tree order. Additions and removals are collected, and applied together by Refresh.</summary>
sealed class DrawableList
{
    static readonly Comparison<Drawable> s_treeOrder = static (a, b) => TreeOrder.Compare(a.Transform, b.Transform);

    readonly List<Drawable> _items = [], _added = [];
    bool _hasRemoved;

    /// <summary>As of the last Refresh.</summary>
    public ReadOnlySpan<Drawable> Items => CollectionsMarshal.AsSpan(_items);

    public void Add(Drawable item)
    {
        if (item.IsBeingAdded) return;
        item.IsBeingAdded = true;
        _added.Add(item);
    }

    public void Remove(Drawable item)
    {
        _hasRemoved |= item.IsListed;
        item.IsListed = false;
    }

    public void Refresh()
    {
        if (_hasRemoved) _items.RemoveAll(static item => !item.IsListed);
        _hasRemoved = false;
        if (_added.Count == 0) return;
        foreach (var item in _added)
        {
            item.IsBeingAdded = false;
            item.IsListed = item.IsOn;
        }
        _added.RemoveAll(static item => !item.IsListed);
        _added.Sort(s_treeOrder);
        Merge();
        _added.Clear();
    }

    /// <summary>Works from the back, so that each old item is shifted at most once.</summary>
    void Merge()
    {
        var end = _items.Count;
        CollectionsMarshal.SetCount(_items, end + _added.Count);
        var items = CollectionsMarshal.AsSpan(_items);
        for (var i = _added.Count - 1; i >= 0; i--)
        {
            var at = TreeOrder.CountUpTo(items[..end], _added[i].Transform, static item => item.Transform);
            items[at..end].CopyTo(items[(at + i + 1)..]);
            items[at + i] = _added[i];
            end = at;
        }
    }
}
