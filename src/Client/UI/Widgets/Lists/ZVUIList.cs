using System.Numerics;
using Client.Common;
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Tabs;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Lists;

/// <summary>
/// A short list that doesn't scroll. Entries are queued, and UpdateView gives each an instance, which the panel's layout places.
/// The templates are the panel's children, or lie in the window's bundle.
/// </summary>
sealed class ZVUIList : Behaviour, IMoveActive, ZVUIEditorInterface
{
    readonly record struct ItemData(string itemName, object? data, SetItem? onInitItem);

    /// <summary>A panel that would shrink by less than this keeps its width.</summary>
    const float LeastShrink = 3;

    readonly ItemCallbacks<SetItem> setItemList = new();
    readonly List<(string Key, RectTransform Instance)> _itemTransList = [];
    List<ItemData> _curItemDataList = [], _nextItemDataList = [];
    ZVUIPool? _itemPool;
    int _updateCount;
    ViewItems _viewItems = null!;

    [Setting] public bool UseMoveActive { get; set; }
    [Setting] public RectTransform objectPanel { get; set; } = null!;

    /// <summary>The panel is laid out at originWidth, and then takes the width of its content.</summary>
    [Setting] public bool autoShrinkWidth { get; set; }
    [Setting] public float originWidth { get; set; }

    /// <summary>Goes before an entry's template name when the window's bundle is asked for it.</summary>
    [Setting] public string? itemPrefix { get; set; }
    [Setting] public List<EditorItem> editorItemList { get; set; } = [];

    public int AddSetItemFunc(SetItem? func, bool clearExists) => setItemList.Add(func, clearExists);

    public void ClearSetItemFunc() => setItemList.Clear();

    public void AddItems(string itemName, object?[] dataList, SetItem? onInitItem)
    {
        foreach (var data in dataList) _nextItemDataList.Add(new(itemName, data, onInitItem));
    }

    public void AddItemsByIndex(string[] itemNameList, int[] numList, int setItemFuncId)
    {
        var groups = Items.CommonLength((nameof(itemNameList), itemNameList.Length), (nameof(numList), numList.Length));
        for (var i = 0; i < groups; i++) AddItemsByIndexOneType(itemNameList[i], numList[i], setItemFuncId);
    }

    /// <summary>Queues entries whose data is their place in the queue.</summary>
    public void AddItemsByIndexOneType(string itemName, int num, int setItemFuncId)
    {
        for (var i = 0; i < num; i++) _nextItemDataList.Add(new(itemName, _nextItemDataList.Count, setItemList[setItemFuncId]));
    }

    /// <summary>Queues the entries that show now.</summary>
    public void RestoreItem() => _nextItemDataList.AddRange(_curItemDataList);

    /// <summary>Shows the queued entries in place of the old ones.</summary>
    public void UpdateView()
    {
        var pool = _itemPool ??= MakePool();
        var update = ++_updateCount;
        for (var i = _itemTransList.Count - 1; i >= 0; i--)
        {
            var (key, old) = _itemTransList[i];
            if (old != null) pool.Push(key, old.SceneObject);
        }
        _itemTransList.Clear();
        pool.HideAll(UseMoveActive);
        (_curItemDataList, _nextItemDataList) = (_nextItemDataList, _curItemDataList);
        _nextItemDataList.Clear();

        if (autoShrinkWidth) objectPanel.SizeDelta = objectPanel.SizeDelta with { X = originWidth };
        for (var i = 0; i < _curItemDataList.Count; i++)
        {
            var (name, data, onInitItem) = _curItemDataList[i];
            if (!pool.HasTemplate(name) && _viewItems.LoadItem(name, itemPrefix, pool, objectPanel) == null) continue;
            var instance = (RectTransform)pool.Pop(name)!.Transform;
            instance.LocalScale = Vector3.One;
            instance.SiblingIndex = objectPanel.ChildCount;
            instance.SceneObject.Active = true;
            _itemTransList.Add((name, instance));
            Items.Bind(onInitItem, instance, data, i);
            if (this == null || update != _updateCount) return;         // the callback has destroyed the list, or filled it anew
        }
        objectPanel.Get<ZVUILayout>()?.UpdateView();
        if (autoShrinkWidth) Shrink();
        ZVUIUtils.SetSize((RectTransform)Transform, objectPanel.Rect.Size);
    }

    ZVUIPool MakePool()
    {
        UseMoveActive = ZVUITabGroup.HidesByMoving(Transform, UseMoveActive);
        _viewItems = new ViewItems(nameof(ZVUIList), this);
        var pool = new ZVUIPool();
        pool.Init(objectPanel, true, UseMoveActive);
        return pool;
    }

    void Shrink()
    {
        var needed = ZVUIUtils.CalculateRelativeBounds(objectPanel, objectPanel, considerInactive: false, includeChild: true,
            excludeParent: true);
        var width = needed.Size.X;
        if (width < originWidth) width = originWidth - width < LeastShrink ? originWidth : MathF.Ceiling(width);
        if (width == objectPanel.Rect.Width) return;
        ZVUIUtils.SetSize(objectPanel, objectPanel.Rect.Size with { X = width });
        objectPanel.Get<ZVUILayout>()?.UpdateView();
    }

    public void SetEditorItems(string? items) => editorItemList = EditorItem.Parse(items, objectPanel);

    /// <summary>A callback for previews: each entry shows another tab of the tab groups in it.</summary>
    internal static void EditorSetItemValue(RectTransform trans, object? data, int index)
    {
        foreach (var group in new Each<ZVUITabGroup>(trans, Reach.Active))
            if (group.tabList.Count > 0) group.Active(group.tabList[index % group.tabList.Count].Name);
    }

    public void UseEditorValue() { }

    protected override void Awake() => Items.ShieldChildren(this);
}
