using System.Numerics;
using Engine;

namespace Client.UI.Widgets.Lists.Layouts;

/// <summary>
/// Places a list view's entries one after the other, and can go back to any earlier one. It works in layout space, whose x and y
/// grow from the content's start corner into the content, and knows no scene objects.
/// </summary>
abstract class IListViewLayout
{
    readonly record struct ExpandValue(int fromIdx, float value);

    /// <summary>Each time that MaxWidth grew, and at which entry.</summary>
    readonly List<ExpandValue> maxWidthList = [];

    protected Vector2 _panelSize;
    protected RectVector _padding;

    /// <summary>The last entry that is placed; -1 for none.</summary>
    protected int _calculatedIdx = -1;

    /// <summary>The most entries in a row; 0 for no limit.</summary>
    public int maxColumn { get; set; }
    public bool autoShrinkWidth { get; set; }

    /// <summary>The width that the placed entries need.</summary>
    public float MaxWidth => maxWidthList.Count > 0 ? maxWidthList[^1].value : 0;

    /// <summary>The axis along which the entries run on: 0 for x, 1 for y.</summary>
    protected abstract int Axis { get; }

    /// <summary>How many rows or columns the placed entries fill along that axis.</summary>
    protected abstract int LineCount { get; }

    public void InitLayout(Vector2 panelSize, RectVector padding)
    {
        _panelSize = panelSize;
        _padding = padding;
        GoBackTo(0, []);
    }

    /// <summary>Gives the next entry, whose size is set, its place and its viewRange. An entry that is placed already stays.</summary>
    public void OnLayout(int idx, ZVUIListViewItem item)
    {
        if (idx <= _calculatedIdx) return;
        var width = Place(idx, item);
        _calculatedIdx = idx;
        if (width > MaxWidth) maxWidthList.Add(new(idx, width));
    }

    /// <summary>Forgets the places of the entries from idx on, and returns the last entry that is still placed.</summary>
    public int SetDirtyFrom(int idx, List<ZVUIListViewItem> itemList)
    {
        idx = Math.Clamp(idx, 0, itemList.Count);
        if (idx <= _calculatedIdx) GoBackTo(idx, itemList);
        return _calculatedIdx;
    }

    void GoBackTo(int idx, List<ZVUIListViewItem> itemList)
    {
        while (maxWidthList.Count > 0 && maxWidthList[^1].fromIdx >= idx) maxWidthList.RemoveAt(maxWidthList.Count - 1);
        _calculatedIdx = idx - 1;
        Rewind(idx, itemList);
    }

    public bool IsItemBeforeRect(Rect viewRect, int idx, ZVUIListViewItem item) => idx <= _calculatedIdx
        && item.viewRange.Y < viewRect.Min[Axis];

    /// <summary>Whether a placed entry starts beyond the rectangle's end.</summary>
    public bool CheckVisibleItemEnd(Rect viewRect, int idx, ZVUIListViewItem item) => idx <= _calculatedIdx
        && item.viewRange.X > viewRect.Max[Axis];

    /// <summary>The average extent of a line along the scroll axis.</summary>
    public float GetAvgItemViewRange(List<ZVUIListViewItem> itemList) =>
        itemList.Count == 0 || _calculatedIdx < 0 ? 0 : itemList[Math.Min(_calculatedIdx, itemList.Count - 1)].viewRange.Y / LineCount;

    /// <summary>The content's size for the entries placed so far.</summary>
    public abstract Vector2 GetTotalSize();

    /// <summary>The entry at which to start looking for those that reach the rectangle.</summary>
    public abstract int GetFirstIdxForGen(Rect viewRect, List<ZVUIListViewItem> itemList);

    /// <summary>Returns the width that the entry makes the layout need.</summary>
    protected abstract float Place(int idx, ZVUIListViewItem item);

    /// <summary>Restores the state from before entry idx was placed.</summary>
    protected abstract void Rewind(int idx, List<ZVUIListViewItem> itemList);

    /// <summary>Of the first count elements, whose keys rise, finds the last whose key is at most the limit; -1 if there is none.</summary>
    protected static int LastAtMost<T>(List<T> list, int count, Func<T, float> key, float limit)
    {
        var low = 0;
        var high = count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (key(list[middle]) <= limit) low = middle + 1;
            else high = middle;
        }
        return low - 1;
    }
}
