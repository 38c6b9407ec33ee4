using System.Numerics;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists.Layouts;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Lists;

// Laying entries out, and showing those in the window.
//
// An entry's callback may do anything to its list: change, scroll, search or destroy it. Two rules make that safe. A row has one owner at
// a time, and only a loose one (IsLoose) goes to the cache or the pool. And a loop goes on only from what the list is after the callback:
// LayOutAhead from the frontier, wherever that is now, and ShowWindow not at all if the callback has caused a refresh of its own.
sealed partial class ZVUIListView
{
    const float UPDATE_DISTANCE_THRESHOLD = 2;

    readonly HashSet<ZVUIListViewItem> _displayItemSet = [];
    ListWindow _window = new();

    /// <summary>The frontier: entries up to this one are laid out.</summary>
    int _calculatedItemIdx = -1;

    Vector2 _lastScrollPos;
    bool _needUpdatePanelLayout = true;

    /// <summary>Counts the refreshes, and the list's end. Each one ends those that are still running around it.</summary>
    int _refreshCount;

    /// <summary>The axis along which the window moves: 1 for a vertical list, 0 for every other.</summary>
    int Axis => direction == Direction.Vertical ? 1 : 0;

    /// <summary>Takes back all instances, and starts an empty layout.</summary>
    void StartLayout()
    {
        if (_needUpdatePanelLayout)
        {
            _needUpdatePanelLayout = false;
            if (layoutManager == null || originSize == Vector2.Zero) originSize = View.Rect.Size;
            SetupContentAnchor(true);
            SetPanelSize(View.Rect.Size);
        }
        ReturnInstancesFrom(0);
        Instances.HidePooled();
        layoutManager ??= direction == Direction.Horizontal ? new ListViewHorizontalLayout() : new ListViewFlowLayout();
        var (left, right, top, bottom) = padding;
        if (HorizontalRevert) (left, right) = (right, left);
        if (VerticalRevert) (top, bottom) = (bottom, top);
        layoutManager.InitLayout(originSize, new RectVector(left, right, top, bottom));
        layoutManager.maxColumn = MaxColumn;
        layoutManager.autoShrinkWidth = AutoShrinkWidth;
        CalculateCacheDis();
    }

    /// <summary>The layout. A list that is used before its first commit starts one now.</summary>
    IListViewLayout Layout
    {
        get
        {
            if (_needUpdatePanelLayout || layoutManager == null) StartLayout();
            return layoutManager!;
        }
    }

    void SetDirtyLayoutFrom(int dirtyIndex) => ReturnInstancesFrom(Layout.SetDirtyFrom(dirtyIndex, _itemList) + 1);

    void ReturnInstancesFrom(int index)
    {
        _calculatedItemIdx = index - 1;
        Instances.ReturnCachedFrom(index);
        foreach (var item in _displayItemSet)
        {
            if (item.displayIndex < index) continue;
            _displayItemSet.Remove(item);
            Instances.ReturnItemTrans(item);
        }
    }

    /// <summary>Lays out the entry after the frontier. Returns false for one that is laid out already.</summary>
    bool OnLayoutItem(int index, ZVUIListViewItem item)
    {
        if (index <= _calculatedItemIdx) return false;
        var kind = Instances.KindOf(item.itemName);
        if (!item.isStaticSize) Bind(item, index);
        if (index != _calculatedItemIdx + 1 || !IsAt(item, index)) return true;         // the callback has moved the frontier or the entry
        Place(Layout, index, item, item.trans.OrNull() ?? kind?.Template, kind?.Margin ?? Vector2.Zero);
        _calculatedItemIdx = index;
        return true;
    }

    /// <param name="measured">The object whose size and pivot the entry takes; null gives the size 0.</param>
    void Place(IListViewLayout layout, int index, ZVUIListViewItem item, RectTransform? measured, Vector2 margin)
    {
        var size = measured?.Rect.Size ?? Vector2.Zero;
        item.rect = new Rect(0, 0, size.X, size.Y);
        item.margin = margin;
        layout.OnLayout(index, item);
        item.pos = Axes.Inward * (item.rect.Min + size * (measured?.Pivot ?? Vector2.Zero));
        if (item.trans != null) item.trans.AnchoredPosition = item.pos;
    }

    /// <summary>Makes sure that the entry has an instance that shows its data. Returns false if it can't have one.</summary>
    bool Bind(ZVUIListViewItem item, int index)
    {
        if (!Instances.Provide(item, index)) return false;
        item.displayIndex = index;
        if (!item.hasSetItem)
        {
            CallSetItem(item, index);
            if (!IsAt(item, index))
            {
                if (IsLoose(item)) Instances.ReturnItemTrans(item);
                return false;
            }
            if (item.trans == null) return false;           // the callback has destroyed the row, or made the list take it back
            AddMaskGraphic(item.trans);
        }
        if (!item.hasUpdateLayout) item.trans!.Get<ZVUILayout>()?.UpdateView();
        item.hasUpdateLayout = true;
        return true;
    }

    void CallSetItem(ZVUIListViewItem item, int index)
    {
        var isNested = item.isBeingSet;             // the callback has updated its own entry
        item.isBeingSet = true;
        item.hasSetItem = true;
        item.hasUpdateLayout = false;
        Items.Bind(item.onSetItem, item.trans!, item.data, index);
        item.isBeingSet = isNested;
    }

    /// <summary>Whether the entry's row has no owner: no running callback, no animation, neither the window nor the cache.</summary>
    bool IsLoose(ZVUIListViewItem item) =>
        !item.isBeingSet && !item.inCache && !item.IsAnimating && !_displayItemSet.Contains(item);

    void CacheIfLoose(ZVUIListViewItem item, int index)
    {
        if (item.trans != null && IsLoose(item)) Instances.CacheItem(item, index);
    }

    bool IsAt(ZVUIListViewItem item, int index) => Has(index) && _itemList[index] == item;

    void Show(ZVUIListViewItem item, int index)
    {
        if (Bind(item, index) && _displayItemSet.Add(item)) SetItemSibling(item);
    }

    /// <summary>Rows are drawn in the order of their entries, so a newcomer goes behind the nearest shown one before it.</summary>
    void SetItemSibling(ZVUIListViewItem item)
    {
        ZVUIListViewItem? before = null;
        foreach (var other in _displayItemSet)
            if (other.displayIndex < item.displayIndex && other.displayIndex > (before?.displayIndex ?? -1) && other.trans != null)
                before = other;
        var now = item.trans!.SiblingIndex;
        var last = before?.trans!.SiblingIndex ?? Instances.TemplateCount - 1;
        if (now != last + 1) item.trans.SiblingIndex = now <= last ? last : last + 1;
    }

    void VirtualLayoutToIndex(int index) => LayOutAhead(index, null);

    void VirtualLayoutToRect(Rect rect) => LayOutAhead(int.MaxValue, rect);

    /// <summary>
    /// Moves the frontier to an index, or past the end of a rectangle, without showing anything. The content grows along.
    /// </summary>
    void LayOutAhead(int last, Rect? end)
    {
        var layout = Layout;
        var before = _calculatedItemIdx;
        for (var i = before + 1; i <= last && i < _itemList.Count; i = _calculatedItemIdx + 1)
        {
            if (end is { } rect && i > 0 && layout.CheckVisibleItemEnd(rect, i - 1, _itemList[i - 1])) break;
            var item = _itemList[i];
            OnLayoutItem(i, item);
            CacheIfLoose(item, i);
        }
        if (_calculatedItemIdx != before) SetPanelSize(layout.GetTotalSize());
    }

    void CalculateCacheDis() => _window.CalculateCacheDis(layoutManager?.GetAvgItemViewRange(_itemList) ?? 0);

    /// <summary>Refreshes the window if the content has moved since the last refresh.</summary>
    void OnScroll()
    {
        if (_needUpdatePanelLayout || Content == null) return;
        KeepShortContentAtStart();
        var moved = Vector2.Abs(Panel.AnchoredPosition - _lastScrollPos);
        if (Math.Max(moved.X, moved.Y) > UPDATE_DISTANCE_THRESHOLD) UpdateViewRect(false);
    }

    /// <summary>Shows the entries in the window and caches the others. Unless it is forced, it does nothing within the safe area.</summary>
    void UpdateViewRect(bool forceUpdate)
    {
        if (this == null) return;
        var layout = Layout;
        var viewport = Vector2.Max(View.Rect.Size, originSize * new Vector2(AutoShrinkWidth ? 1 : 0, AutoShrinkHeight ? 1 : 0));

        // The content's size tells where the list ends only if all entries are laid out. Until then the view may be anywhere.
        var isSizeKnown = _calculatedItemIdx >= _itemList.Count - 1;
        var end = isSizeKnown ? Math.Max(Panel.Rect.Size[Axis] - View.Rect.Size[Axis], viewport[Axis]) : float.MaxValue;
        var offset = Math.Clamp(GetScrollPos()[Axis], 0, end);
        _lastScrollPos = Panel.AnchoredPosition;
        if (_window.Move(offset, forceUpdate) is not { } start) return;
        var window = _window.From(start, viewport, Axis);

        foreach (var item in _displayItemSet)
        {
            if (item.IsAnimating || Reaches(item, window)) continue;
            _displayItemSet.Remove(item);
            CacheIfLoose(item, item.displayIndex);
        }
        if (!ShowWindow(layout, window) && !forceUpdate) return;
        SetPanelSize(layout.GetTotalSize());
        CalculateCacheDis();
        if (forceUpdate) AimAnew();

        bool Reaches(ZVUIListViewItem item, Rect rect) => !layout.IsItemBeforeRect(rect, item.displayIndex, item)
            && !layout.CheckVisibleItemEnd(rect, item.displayIndex, item);
    }

    /// <summary>Returns whether the frontier had to move for it.</summary>
    bool ShowWindow(IListViewLayout layout, Rect window)
    {
        // A refresh that a callback causes shows the whole window, so this one stops.
        var hasGrown = false;
        var hasBegun = false;
        var refresh = ++_refreshCount;
        for (var i = layout.GetFirstIdxForGen(window, _itemList); i < _itemList.Count && refresh == _refreshCount; i++)
        {
            var item = _itemList[i];
            hasGrown |= OnLayoutItem(i, item);
            if (refresh != _refreshCount)
            {
                CacheIfLoose(item, i);
                break;
            }
            var isBeyond = layout.CheckVisibleItemEnd(window, i, item);
            hasBegun |= !layout.IsItemBeforeRect(window, i, item);
            if (hasBegun && !isBeyond) Show(item, i);
            else CacheIfLoose(item, i);
            if (isBeyond) break;
        }
        return hasGrown;
    }
}
