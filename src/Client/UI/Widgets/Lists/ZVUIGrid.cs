using System.Numerics;
using Client.Common;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Texts;
using Engine;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

using Adapt = Client.Common.Callback<Engine.UI.Layout.RectTransform, int>;

namespace Client.UI.Widgets.Lists;

/// <summary>
/// A table with dividers, alternating backgrounds and rows that grow with their content. Items are queued row by row, and UpdateView
/// builds the whole table from the templates under "grid_root/item_pool".
/// </summary>
sealed class ZVUIGrid : Behaviour, ZVUIEditorInterface
{
    readonly record struct Item(string itemName, object? data, SetItem? onSetItem, Adapt onAdapt);

    const string ITEM_ROW = "grid_list_item", ITEM_ROW_LINE = "row_line_item", ITEM_CELL = "cell_item", ITEM_CELL_LINE = "cell_line";
    const string Cells = "cell_content/cell_item_content", Dividers = "cell_content/cell_line_content";

    /// <summary>The width of a text, as a share of its column's.</summary>
    const float TextShare = 0.9f;

    static readonly Vector3 s_flat = new(1, 1, 0);

    readonly List<Item> _itemDataList = [];
    readonly ItemCallbacks<SetItem> setItemList = new();
    readonly ItemCallbacks<Adapt> adaptItemList = new();
    readonly List<(string Key, RectTransform Instance)> _built = [];         // all that is out of the pool, parents before children
    ZVUIPool? _itemPool;
    int _rowWidth, _firstColumnWidth, _otherColumnWidth, _updateCount;

    /// <summary>"a:b": the first column takes a/b of the width, and the others share the rest.</summary>
    [Setting] public string m_col_style { get; set; } = "1:2";

    // In whole canvas units; fractions are cut.
    [Setting] public float minRowHeight { get; set => field = MathF.Truncate(value); } = 26;
    [Setting] public float rowVerticalPadding { get; set => field = MathF.Truncate(value); }

    /// <summary>The parent of the rows.</summary>
    [Setting] public RectTransform objPanel { get; set; } = null!;
    [Setting] public int columnNum { get; set; }
    [Setting] public int HighlightRow { get; private set; } = -1;
    [Setting] public int _editorRowNum { get; private set; }

    public int AddSetItemFunc(SetItem? func, bool clearExists) => setItemList.Add(func, clearExists);

    /// <summary>Registers a callback that fits an item's content to the width of its column.</summary>
    public int AddAdaptItemFunc(Adapt? func) => adaptItemList.Add(func);

    public void AddItems(string itemName, object?[] dataList, SetItem? onSetItem, Adapt? onAdaptItem)
    {
        foreach (var data in dataList) _itemDataList.Add(new(itemName, data, onSetItem, onAdaptItem ?? OnAdaptItemDefault));
    }

    public void AddItemsByIndex(string[] itemNameList, int[] numList, int setItemFuncId, int[] adaptItemFuncIdList)
    {
        var groups = Items.CommonLength((nameof(itemNameList), itemNameList.Length), (nameof(numList), numList.Length),
            (nameof(adaptItemFuncIdList), adaptItemFuncIdList.Length));
        for (var i = 0; i < groups; i++) AddItemsByIndexOneType(itemNameList[i], numList[i], setItemFuncId, adaptItemFuncIdList[i]);
    }

    /// <summary>Queues items whose data is their place in the queue.</summary>
    public void AddItemsByIndexOneType(string itemName, int num, int setItemFuncId, int adaptItemFuncId)
    {
        for (var i = 0; i < num; i++)
            _itemDataList.Add(new(itemName, _itemDataList.Count, setItemList[setItemFuncId],
                adaptItemList[adaptItemFuncId] ?? OnAdaptItemDefault));
    }

    /// <summary>Shows the queued items in place of the old ones. A highlightRow of -1 highlights none.</summary>
    public void UpdateView(int colNum, int highlightRow)
    {
        var items = _itemDataList.ToArray();
        _itemDataList.Clear();
        if (colNum < 1 || m_col_style.Split(':') is not [var a, var b] || !EditorItem.IsNumber(a, out var share)
            || !EditorItem.IsNumber(b, out var whole) || whole == 0)
        {
            Log.Error("ui",
                $"The grid '{SceneObject.Path}' keeps what it shows: it needs at least one column, not {colNum}, and a style like 1:2, "
                    + $"not '{m_col_style}'");
            return;
        }
        columnNum = colNum;
        HighlightRow = highlightRow;
        _rowWidth = (int)((RectTransform)Transform).Rect.Width;
        _firstColumnWidth = (int)((float)share / whole * _rowWidth);
        _otherColumnWidth = colNum == 1 ? 0 : (_rowWidth - _firstColumnWidth) / (colNum - 1);
        TakeBack();

        var rows = new List<RectTransform>();
        var update = ++_updateCount;
        foreach (var (index, item) in items.Index())
        {
            var column = index % colNum;
            if (column == 0) rows.Add(MakeRow());
            if (Take(item.itemName, rows[^1].Find(Cells)!.Child(column), s_flat) is not { } content) continue;
            Items.Bind(item.onSetItem, content, item.data, index);
            if (content != null && update == _updateCount)
                item.onAdapt.CallAll(content, column == 0 ? _firstColumnWidth : _otherColumnWidth);
            if (this == null || update != _updateCount) return;         // a callback has destroyed the grid, or filled it anew
            ZVUILayout.UpdateView(content);
        }
        Canvas.ForceUpdate();               // so that the texts have their sizes
        foreach (var (index, row) in rows.Index()) SizeRow(row, index);
        objPanel.Get<ZVUILayout>()?.UpdateView();
    }

    void TakeBack()
    {
        _itemPool ??= MakePool();
        for (var i = _built.Count - 1; i >= 0; i--)
        {
            var (key, instance) = _built[i];
            if (instance != null) _itemPool.Push(key, instance.SceneObject);
        }
        _built.Clear();
        ZVUINew.DestroyAllChilds(objPanel.SceneObject);             // a preview, for instance
    }

    ZVUIPool MakePool()
    {
        var templates = Require<Transform>("grid_root/item_pool");
        templates.Find(ITEM_CELL)?.Get<ZVUILayout>()?.DestroyNow();
        templates.SceneObject.Active = false;
        var pool = new ZVUIPool();
        pool.Init(templates, true, false);
        return pool;
    }

    RectTransform? Take(string key, Transform parent, Vector3 scale, float x = 0)
    {
        if (_itemPool!.Pop(key)?.Transform is not RectTransform instance) return null;
        instance.SetParent(parent, keepWorld: false);
        instance.LocalScale = scale;
        instance.AnchoredPosition = new Vector2(x, 0);
        instance.SceneObject.Active = true;
        _built.Add((key, instance));
        return instance;
    }

    RectTransform TakePart(string key, Transform parent, Vector3 scale, float x = 0) =>
        Take(key, parent, scale, x)
            ?? throw new InvalidOperationException($"The grid '{SceneObject.Path}' needs the template '{key}' under grid_root/item_pool");

    RectTransform MakeRow()
    {
        var row = TakePart(ITEM_ROW, objPanel, s_flat);
        var line = TakePart(ITEM_ROW_LINE, objPanel, s_flat);
        line.SizeDelta = line.SizeDelta with { X = _rowWidth };
        var left = -(_rowWidth / 2);
        for (var i = 0; i < columnNum; i++)
        {
            var right = left + _firstColumnWidth + i * _otherColumnWidth;
            var cell = TakePart(ITEM_CELL, row.Find(Cells)!, Vector3.One, right - (i == 0 ? _firstColumnWidth : _otherColumnWidth) / 2f);
            cell.SizeDelta = Vector2.Zero;
            cell.SceneObject.Name = Util.AddParam(i) + ITEM_CELL;
            if (i < columnNum - 1) TakePart(ITEM_CELL_LINE, row.Find(Dividers)!, Vector3.One, right);
        }
        return row;
    }

    void SizeRow(RectTransform row, int index)
    {
        var height = Math.Max((int)ZVUIUtils.CalculateRelativeBounds(row.Find(Cells)).Size.Y + 2 * rowVerticalPadding, minRowHeight);
        var size = new Vector2(_rowWidth, height + height % 2);
        ZVUIUtils.SetSize(row, size);
        foreach (var divider in new Each<Image>(row.Find(Dividers), Reach.Active))
            divider.RectTransform.SizeDelta = divider.RectTransform.SizeDelta with { Y = size.Y };
        if (row.Find("row_bg_status") is not { } backgrounds) return;
        var wanted = index % 2 == 1 ? "normal_bg" : "dark_bg";
        if (index == 0) wanted = "header_bg";
        if (index == HighlightRow) wanted = "highlight_bg";
        for (var i = 0; i < backgrounds.ChildCount; i++)
        {
            var background = backgrounds.Child(i);
            background.SceneObject.Active = background.Name == wanted;
            if (background.Name == wanted && background is RectTransform rect) rect.SizeDelta = size;
        }
    }

    /// <summary>Makes the content's texts wrap within their column.</summary>
    static void OnAdaptItemDefault(RectTransform content, int width)
    {
        foreach (var text in new Each<Text>(content, Reach.Active))
        {
            text.HorizontalOverflow = false;
            text.VerticalOverflow = true;
            text.SceneObject.Get<ZVUITextAutoSize>()?.Init();
            text.RectTransform.SizeDelta = text.RectTransform.SizeDelta with { X = width * TextShare };
        }
    }

    public void SetEditorValue(int rowNum, int highlightRow)
    {
        _editorRowNum = rowNum;
        HighlightRow = highlightRow;
    }

    /// <summary>A callback for previews: shows the data in every text.</summary>
    public static void EditorSetItem(RectTransform trans, object? data, int index)
    {
        foreach (var text in new Each<Text>(trans, Reach.Active)) text.Content = data as string ?? "";
    }

    public void UseEditorValue() { }

    protected override void Awake() => Items.ShieldChildren(this);
}
