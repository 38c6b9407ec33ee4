using System.Numerics;
using Client.Common;
using Client.UI.Framework;
using Client.UI.Framework.Motions;
using Client.UI.Widgets.Layout;
using Engine.UI;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Lists;

/// <summary>
/// The templates and row objects of a list view. An entry that leaves the view keeps its instance in the cache, active and bound,
/// until another entry of its template takes it. Instances that belong to no entry lie in the pool.
/// </summary>
sealed class ListInstances
{
    /// <summary>A template, with the entries in its cache, the most recently cached last.</summary>
    public sealed record Kind(RectTransform Template, Vector2 Margin)
    {
        public List<ZVUIListViewItem> Cache { get; } = [];
    }

    readonly ZVUIListView _list;
    readonly RectTransform _content;
    readonly ViewItems _viewItems;
    readonly ZVUIPool _itemPool = new();
    readonly Dictionary<string, Kind> _kinds = [];

    /// <summary>Takes the content's children as templates.</summary>
    public ListInstances(ZVUIListView list, RectTransform content)
    {
        _list = list;
        _content = content;
        _viewItems = new ViewItems(nameof(ZVUIListView), list);
        TemplateCount = content.ChildCount;
        for (var i = 0; i < TemplateCount; i++) AddTemplate((RectTransform)content.Child(i));
        _itemPool.Init(content, true, list.UseMoveActive);

        // A template stores a nested canvas's whole order. The layer adapter takes it as a number of steps.
        foreach (var canvas in new Each<Canvas>(content, Reach.All)) canvas.SortingOrder /= ZVUIWindow.CANVAS_SPACING;
    }

    /// <summary>The number of templates. They are the content's first children, and the rows come after them.</summary>
    public int TemplateCount { get; }

    /// <summary>Loads the template if the list lacks it. Null if it can't be loaded.</summary>
    public Kind? KindOf(string name)
    {
        if (_kinds.TryGetValue(name, out var kind)) return kind;
        return _viewItems.LoadItem(name, _list.itemPrefix, _itemPool, _content)?.Transform is RectTransform loaded
            ? AddTemplate(loaded)
            : null;
    }

    Kind AddTemplate(RectTransform template) =>
        _kinds[template.Name] = new Kind(_kinds.GetValueOrDefault(template.Name)?.Template ?? template, Adopt(template, _list));

    /// <summary>Anchors a template to the content's start corner, and returns its margin.</summary>
    public static Vector2 Adopt(RectTransform template, ZVUIListView list)
    {
        var anchor = list.GetAnchorWithRevert();
        template.AnchorTo(anchor);
        return template.Get<ZVUILayout>()?.GetRealMargin(list.ViewPortWidth, list.ViewPortHeight) ?? Vector2.Zero;
    }

    /// <summary>Makes sure that the entry has an instance that isn't in the cache. Returns false if its template can't be loaded.</summary>
    public bool Provide(ZVUIListViewItem item, int index)
    {
        if (_list == null || KindOf(item.itemName) is not { } kind) return false;
        if (item.inCache) kind.Cache.Remove(item);
        item.inCache = false;
        if (item.trans != null) return true;

        var instance = TakeCached(kind);
        var isReused = instance != null || _itemPool.HasUsableObj(item.itemName);
        if (instance == null)
        {
            instance = (RectTransform)_itemPool.Pop(item.itemName, _list.ReusesByHash ? item.hash : null)!.Transform;
            instance.SceneObject.Active = true;
            ZVUILayerAdapter.AdaptEffect(instance, 0);
        }
        instance.SceneObject.Name = item.itemName;
        if (isReused) _list.Recycling.Tell(instance);
        item.trans = instance;
        item.hasSetItem = false;
        item.hasUpdateLayout = false;
        item.ShowAtRest();
        _list.Marker.OnInstanceGained(item, index);
        return true;
    }

    RectTransform? TakeCached(Kind kind)
    {
        while (kind.Cache is [.., var former])
        {
            kind.Cache.RemoveAt(kind.Cache.Count - 1);
            var instance = Detach(former);
            if (instance == null) continue;
            PooledObject.EndMotions(instance);
            if (PooledObject.MayBeHandedOut(instance)) return instance;
            _itemPool.Push(former.itemName, instance.SceneObject);          // it can be used again from the next frame on
        }
        return null;
    }

    /// <summary>The entry must have an instance that isn't in the cache.</summary>
    public void CacheItem(ZVUIListViewItem item, int index)
    {
        item.displayIndex = index;
        item.inCache = true;
        _kinds[item.itemName].Cache.Add(item);
    }

    /// <summary>Gives the entry's instance back to the pool. The entry must not be in the cache.</summary>
    public void ReturnItemTrans(ZVUIListViewItem item)
    {
        var instance = Detach(item);
        if (instance != null) _itemPool.Push(item.itemName, instance.SceneObject, _list.ReusesByHash ? item.hash : null);
    }

    /// <summary>Empties the caches of the entries from this index on.</summary>
    public void ReturnCachedFrom(int index)
    {
        foreach (var kind in _kinds.Values)
        {
            for (var i = kind.Cache.Count - 1; i >= 0; i--)
            {
                if (kind.Cache[i].displayIndex < index) continue;
                ReturnItemTrans(kind.Cache[i]);
                kind.Cache.RemoveAt(i);
            }
        }
    }

    public void HidePooled() => _itemPool.HideAll(_list.UseMoveActive);

    RectTransform? Detach(ZVUIListViewItem item)
    {
        var instance = item.trans;
        item.animator?.KillTween(item);             // its tweens would move another entry's row
        item.trans = null;
        item.hasSetItem = false;
        item.inCache = false;
        _list.Marker.OnInstanceLost(item);
        return instance;
    }
}
