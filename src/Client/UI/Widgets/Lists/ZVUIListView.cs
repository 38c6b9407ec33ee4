using System.Numerics;
using Client.UI.Framework;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists.Animations;
using Client.UI.Widgets.Lists.Layouts;
using Client.UI.Widgets.Lists.Scrolling;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Lists;

/// <summary>
/// A list of thousands of entries, of which only those in or near the viewport have objects. Entries are laid out in order, as far as
/// scrolling needs. The templates are the content's children, or lie in the window's bundle; their pivots must be in the centre.
/// This file has the settings, the selection and the preview; others have the entries, the visible window and the scrolling.
/// </summary>
sealed partial class ZVUIListView : ZVUIScrollView, ZVUIEditorInterface, IZVUIRecycler, IMoveActive
{
    ListInstances? _instances;

    public ZVUIListView()
    {
        Marker = new ListMarker(this);
        Recycling = new RecycleListeners(this);
    }

    [Setting] public bool UseMoveActive { get; set; }
    public RectVector padding { get; set; }

    /// <summary>The padding as templates write it: left, right, top, bottom.</summary>
    [Setting]
    Vector4 m_padding
    {
        get => new(padding.left, padding.right, padding.top, padding.bottom);
        set => padding = new(value.X, value.Y, value.Z, value.W);
    }

    /// <summary>The most entries in a row; 0 for as many as fit.</summary>
    [Setting] public int MaxColumn { get; set; }

    /// <summary>Each commit shrinks the viewport to the content.</summary>
    [Setting] public bool AutoShrinkWidth { get; set; }
    [Setting] public bool AutoShrinkHeight { get; set; }

    /// <summary>The list scrolls only while its content is larger than the viewport.</summary>
    [Setting] public bool AutoScroll { get; set; }

    /// <summary>Goes before an entry's template name when the window's bundle is asked for it.</summary>
    [Setting] public string? itemPrefix { get; set; }
    [Setting] public ZVUIListSelection? selection { get; set; }
    [Setting] public List<EditorItem> editorItemList { get; set; } = [];

    /// <summary>Made at the first commit, unless it is set.</summary>
    public IListViewLayout? layoutManager { get; set; }

    /// <summary>The viewport's size before any shrinking, which the layout fills.</summary>
    public Vector2 originSize { get; set; }

    // A stage without an animator gets the default one.
    public ZVUIListViewAnim? newAnim { get; set; }
    public ZVUIListViewAnim? addAnim { get; set; }
    public ZVUIListViewAnim? moveAnim { get; set; }
    public ZVUIListViewAnim? removeAnim { get; set; }

    public float ContentWidth => Panel.Rect.Width;
    public float ContentHeight => Panel.Rect.Height;

    internal bool ReusesByHash { get; private set; }
    internal ListMarker Marker { get; }
    internal RecycleListeners Recycling { get; }

    ListInstances Instances => _instances ?? InitPool();

    ListInstances InitPool()
    {
        if (_instances != null) return _instances;
        _instances = new ListInstances(this, Panel);
        Marker.InitSelectionItem();
        return _instances;
    }

    /// <summary>From now on, an entry with a hash gets back from the pool the very instance that it had.</summary>
    public void SetReuseByHash() => ReusesByHash = true;

    public void AddUIRecycleListener(IZVUIRecycleListener listener, Behaviour behaviour) => Recycling.Add(listener, behaviour);

    public void RemoveUIRecycleListener(IZVUIRecycleListener listener) => Recycling.Remove(listener);

    /// <summary>The list polls its position: ValueChanged stays silent when a script jumps away and back within one frame.</summary>
    protected override void LateStep()
    {
        base.LateStep();
        if (this != null) OnScroll();
    }

    /// <summary>Ends the refresh whose callback has destroyed the list.</summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        _itemList.Clear();
        _refreshCount++;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        KillAllItemAnim();
    }

    // ---- selection; a commit clears it

    public int GetSelectIndex() => Marker.Index;

    /// <summary>The selected entry's instance, if it has one now.</summary>
    public RectTransform? GetSelectTrans() => Marker.Target?.trans;

    public Transform? GetSelector() => Marker.Selector;

    /// <summary>An index below 0 selects nothing.</summary>
    public void SetSelectIndex(int index)
    {
        if (index >= 0 && index < _itemList.Count)
        {
            Marker.Index = index;
            if (_itemList[index].trans != null) Marker.SelectItem(_itemList[index]);
            else Marker.Park();
            return;
        }
        HideSelection();
        if (index >= 0)
            Log.Error("ui",
                $"ZVUIListView Exception: SetSelectionIndex index out of range: {index}, item num = {_itemList.Count}, trans = "
                    + $"{ZVUIUtils.GetTransPath(Transform)}");
    }

    /// <summary>Selects the entry that this row shows.</summary>
    public void SetSelectTrans(Transform? trans)
    {
        if (IndexOfInstance(trans) is >= 0 and var index) SetSelectIndex(index);
    }

    public void HideSelection() => Marker.Clear();

    public void ResetSelection() => Marker.Clear();

    int IndexOfInstance(Transform? trans) => trans == null ? -1 : _itemList.FindLastIndex(item => item.trans == trans);

    // ---- preview

    public void SetEditorItems(string? itemConfig) => editorItemList = EditorItem.Parse(itemConfig, Panel);

    public void UseEditorValue() { }

    /// <summary>Lays the templates themselves out like entries, as a preview for the window builder.</summary>
    public void AlignTemplateItem()
    {
        if (Panel.ChildCount == 0) return;
        SetPanelSize(View.Rect.Size);
        SetupContentAnchor(false);
        Draggable(true);
        IListViewLayout layout = direction == Direction.Vertical ? new ListViewFlowLayout() : new ListViewHorizontalLayout();
        layout.InitLayout(Panel.Rect.Size, padding);
        layout.maxColumn = MaxColumn;
        layout.autoShrinkWidth = AutoShrinkWidth;
        Marker.InitSelectionItem();
        for (var i = 0; i < Panel.ChildCount; i++)
        {
            var template = (RectTransform)Panel.Child(i);
            var item = new ZVUIListViewItem(template.Name, true, null, null, null) { trans = template };
            Place(layout, i, item, template, ListInstances.Adopt(template, this));
            template.Get<ZVUILayout>()?.UpdateView();
            if (Marker.Target == null && template.Name == selection?.itemName) Marker.SelectItem(item);
        }
    }

    /// <summary>A callback for previews: puts the entry's index before its instance's name.</summary>
    internal static void TestSetItem(RectTransform trans, object? data, int idx) =>
        trans.SceneObject.Name = Common.Util.AddParam(idx) + trans.Name;
}
