using System.Numerics;
using Engine;

namespace Client.UI.Widgets.Lists.Layouts;

/// <summary>Fills rows from their start, and opens a new one when an entry doesn't fit or the column limit is reached.</summary>
sealed class ListViewFlowLayout : IListViewLayout
{
    readonly record struct LineBreakInfo(int startItemIdx, float offset);

    readonly List<LineBreakInfo> _lines = [];

    /// <summary>X is where the next entry of the current row would start; Y is the lowest bottom so far.</summary>
    Vector2 _curRowEnd;

    protected override int Axis => 1;
    protected override int LineCount => _lines.Count;

    public override Vector2 GetTotalSize() => new(_panelSize.X, Math.Abs(_curRowEnd.Y) + _padding.bottom);

    public override int GetFirstIdxForGen(Rect viewRect, List<ZVUIListViewItem> itemList) =>
        LastAtMost(_lines, _lines.Count, static line => line.offset, viewRect.Y) is > 0 and var row ? _lines[row].startItemIdx : 0;

    protected override float Place(int idx, ZVUIListViewItem item)
    {
        // The paddings widen a row; they don't narrow it.
        var isTooWide = _curRowEnd.X + item.margin.X + item.rect.Width > _panelSize.X + _padding.left + _padding.right;
        if (idx == 0 || isTooWide || (maxColumn >= 1 && idx % maxColumn == 0))
        {
            _lines.Add(new(idx, _curRowEnd.Y));
            _curRowEnd.X = _padding.left;
        }
        var _curRowStart = _lines[^1].offset;
        item.rect = item.rect with { X = _curRowEnd.X + item.margin.X, Y = _curRowStart + item.margin.Y };
        Extend(item.rect);
        item.viewRange = new Vector2(_curRowStart, _curRowEnd.Y);
        return _curRowEnd.X + _padding.right;
    }

    protected override void Rewind(int idx, List<ZVUIListViewItem> itemList)
    {
        while (_lines.Count > 0 && _lines[^1].startItemIdx >= idx) _lines.RemoveAt(_lines.Count - 1);
        _curRowEnd = new Vector2(_padding.left, _lines.Count > 0 ? _lines[^1].offset : _padding.top);
        for (var i = _lines.Count > 0 ? _lines[^1].startItemIdx : 0; i < idx; i++) Extend(itemList[i].rect);
    }

    void Extend(Rect box) => _curRowEnd = new Vector2(box.XMax, Math.Max(_curRowEnd.Y, box.YMax));
}
