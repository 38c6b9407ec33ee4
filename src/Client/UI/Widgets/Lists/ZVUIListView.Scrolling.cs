using System.Numerics;
using Client.Common;
using Engine;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Pointers;

namespace Client.UI.Widgets.Lists;

// Scrolling to entries that may be neither laid out nor shown yet.
sealed partial class ZVUIListView
{
    Callback<bool>? _onDragInView;
    int _dragInViewItemIndex = -1;

    // The entry to which an auto-scroll goes.
    Tween _preview;
    int _previewIndex;
    Vector2 _previewOffset;

    /// <summary>Jumps to a scroll position. One beyond the last entry isn't clamped: the content springs back.</summary>
    public override void ScrollTo(Vector2 pos)
    {
        LayOutTo(pos);
        Jump(Axes.Flip(pos));
        UpdateViewRect(false);
    }

    protected override void LayOutTo(Vector2 scrollPos)
    {
        _ = Layout;             // the first use computes the window's sizes
        VirtualLayoutToRect(_window.From(_window.StartAt(Math.Max(scrollPos[Axis], 0)), View.Rect.Size, Axis));
    }

    public void PreviewIndex(int idx, bool immediate, Callback? onFinish) =>
        PreviewIndex(idx, immediate, onFinish, Vector2.Zero, ByDistance);

    /// <summary>
    /// Scrolls until an entry's centre is the viewport's. A positive offset leaves it that far below or left of it. An index outside
    /// the list means the nearest entry; a duration of -1 takes the default speed.
    /// </summary>
    public void PreviewIndex(int idx, bool immediate, Callback? onFinish, Vector2 offset, float duration)
    {
        if (_itemList.Count == 0) return;
        StopMovement();
        StopAutoScroll();
        idx = Math.Clamp(idx, 0, _itemList.Count - 1);
        if (PreviewPos(idx, offset) is not { } target) return;
        if (!immediate)
        {
            AutoScrollToPos(target, onFinish, duration, true);
            _preview = RunningScroll;
            _previewIndex = idx;
            _previewOffset = offset;
            return;
        }
        Jump(target);
        OnScroll();
        onFinish.CallAll();
    }

    /// <summary>The content position that centres an entry; null if a callback has changed or destroyed the list meanwhile.</summary>
    Vector2? PreviewPos(int idx, Vector2 offset)
    {
        VirtualLayoutToIndex(idx);
        if (this == null) return null;
        if (idx > _calculatedItemIdx)
        {
            Log.Error("ui", $"can not found pos of item (index = {idx})");
            return null;
        }
        var wanted = Vector2.Zero;
        wanted[Axis] = (_itemList[idx].rect.Center + Axes.Inward * offset - View.Rect.Size / 2)[Axis];
        var target = GetClampContentPos(Axes.Flip(wanted));
        return this == null ? null : target;
    }

    /// <summary>Entries have changed. An auto-scroll that is under way still arrives at its entry, or else within the content.</summary>
    void AimAnew()
    {
        if (this == null || !IsAutoScrolling()) return;
        var goal = _preview == RunningScroll && Has(_previewIndex) ? PreviewPos(_previewIndex, _previewOffset) : null;
        if (this != null) AutoScrollGoal = goal ?? GetClampContentPos(AutoScrollGoal);
    }

    public override bool PreviewTrans(string transName, bool immediate, Callback? onFinished, float offset) =>
        PreviewTrans(transName, immediate, onFinished, new Vector2(offset));

    /// <summary>Previews the entry that this row shows. For any other object, it searches by the object's name.</summary>
    public override bool PreviewTrans(Transform? targetTrans, bool immediate, Callback? onFinished, float offset)
    {
        if (targetTrans == null) return false;
        var index = IndexOfInstance(targetTrans);
        if (index < 0) return PreviewTrans(targetTrans.Name, immediate, onFinished, offset);
        PreviewIndex(index, immediate, onFinished, new Vector2(offset), ByDistance);
        return true;
    }

    /// <summary>Previews the first entry whose callback gives its row this name. Every entry before it is bound on the way.</summary>
    public bool PreviewTrans(string transName, bool immediate, Callback? onFinished, Vector2 offset)
    {
        for (var i = 0; i < _itemList.Count; i++)
        {
            var item = _itemList[i];
            VirtualLayoutToIndex(i);
            var isMatch = Bind(item, i) && item.trans!.Name == transName;
            CacheIfLoose(item, i);
            if (!isMatch) continue;
            PreviewIndex(i, immediate, onFinished, offset, ByDistance);
            return true;
        }
        return false;
    }

    public bool IsPreviewIndex(int idx) => IsPreviewIndex(idx, Vector2.Zero);

    /// <summary>Whether any of the entry's row is in the viewport, which the border widens on its far sides.</summary>
    public bool IsPreviewIndex(int idx, Vector2 border)
    {
        if (!Has(idx) || idx > _calculatedItemIdx || _itemList[idx].trans == null) return false;
        var corner = GetScrollPos();
        var size = View.Rect.Size + border;
        return _itemList[idx].rect.Overlaps(new Rect(corner.X, corner.Y, size.X, size.Y));
    }

    /// <summary>At each step of a drag, the callback hears whether this entry is in view.</summary>
    public void SetDragInViewCallback(int idx, Callback<bool>? callback)
    {
        _dragInViewItemIndex = idx;
        _onDragInView = callback;
    }

    protected override void OnDrag(PointerEvent e)
    {
        base.OnDrag(e);
        if (_onDragInView != null && this != null) _onDragInView.CallAll(IsPreviewIndex(_dragInViewItemIndex));
    }

    /// <summary>Resizes the list. Its rows keep their places until the next commit.</summary>
    public override void SetSize(Vector2 size)
    {
        if (View.Rect.Size == size) return;
        originSize = size;
        RectTransform.SizeDelta = size;
        if (!_needUpdatePanelLayout) UpdateViewRect(true);
    }
}
