using System.Numerics;
using Engine;

namespace Client.UI.Widgets.Lists.Layouts;

/// <summary>Puts all entries into one row.</summary>
sealed class ListViewHorizontalLayout : IListViewLayout
{
    float _curEndPoint;             // where the next entry would start, before its margin

    protected override int Axis => 0;
    protected override int LineCount => _calculatedIdx + 1;

    public override Vector2 GetTotalSize() => new(_curEndPoint + _padding.right, _panelSize.Y);

    public override int GetFirstIdxForGen(Rect viewRect, List<ZVUIListViewItem> itemList) =>
        Math.Max(0, LastAtMost(itemList, Math.Min(LineCount, itemList.Count), static item => item.rect.X, viewRect.X));

    protected override float Place(int idx, ZVUIListViewItem item)
    {
        item.rect = item.rect with { X = _curEndPoint + item.margin.X, Y = _padding.top + item.margin.Y };
        item.viewRange = new Vector2(item.rect.X, item.rect.XMax);
        _curEndPoint = item.rect.XMax;
        return _curEndPoint;
    }

    protected override void Rewind(int idx, List<ZVUIListViewItem> itemList) =>
        _curEndPoint = idx == 0 ? _padding.left : itemList[idx - 1].rect.XMax;
}
