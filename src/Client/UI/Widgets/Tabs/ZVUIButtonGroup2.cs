using System.Numerics;
using Client.Diagnostics;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Statuses;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists;
using Engine;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Tabs;

/// <summary>
/// A row of buttons whose looks are named statuses. The group's children are the templates, and a text such as "wide:all,mine" lists the
/// buttons: each a name, with the key of a template before it unless it takes the first.
/// </summary>
sealed class ZVUIButtonGroup2 : Behaviour
{
    public enum Direction { Horizontal, Vertical }

    [Setting] public Direction dir;

    /// <summary>Whether the buttons are stretched to share the group's size along dir.</summary>
    [Setting] public bool expand;

    [Setting] public List<ZVUIStatus> buttonList = [];
    [Setting] public bool isStatic;
    [Setting] public string itemStr = "";

    /// <summary>The buttons of a dynamic group, with the keys under which they return to the pool.</summary>
    readonly List<(string Key, SceneObject Button)> _popped = [];

    ZVUIPool? pool;
    string _defaultItemName = "", _selectedBtn = "";
    int templateNum;

    public string SelectBtn
    {
        get => _selectedBtn;
        set => SetSelectButton(value);
    }

    public void SetSelectButton(string btnName)
    {
        if (Show(btnName)) _selectedBtn = btnName;
        else Debuger.LogError("ZVUIButtonGroup: tab " + btnName + " not found!");
    }

    bool Show(string selected)
    {
        DropDestroyed();
        var isFound = false;
        foreach (var button in buttonList)
        {
            button.SetStatus(button.Name == selected ? ZVUIStatus.STATUS_SELECTED : ZVUIStatus.STATUS_UNSELECT);
            isFound |= button.Name == selected;
        }
        return isFound;
    }

    void DropDestroyed() => buttonList.RemoveAll(static button => button == null);

    public void BindStatus(Transform item)
    {
        if (item.Get<ZVUIStatusGroup>() is not { } status)
        {
            status = item.SceneObject.Add<ZVUIStatusGroup>();
            status.AddDirectChildStatus();
        }
        buttonList.Add(status);
    }

    protected override bool WakesHidden => true;

    /// <summary>Only a static group answers clicks itself; the script that fills a dynamic one does that.</summary>
    protected override void Awake()
    {
        if (!isStatic) return;
        DropDestroyed();
        foreach (var button in buttonList)
        {
            if (button.Get<ZVUIEvent>() is { } events) events.onClick = clicked => SetSelectButton(clicked.Name);
            else Log.Error("ui", "Error: tab上缺少事件：" + ZVUIUtils.GetTransPath(Transform));
        }
        if (buttonList is [var first, ..]) SetSelectButton(first.Name);
    }

    /// <summary>Replaces the buttons of a dynamic group.</summary>
    public void SetItem(string? items)
    {
        if (isStatic) Log.Error("ui", "该ButtonGroup为静态，请让xml加上dyn=\"t\"改为动态设置");
        if (isStatic || string.IsNullOrEmpty(items)) return;
        if (pool == null)
        {
            if (ReadTemplates() is not { } templates) return;
            pool = new ZVUIPool();
            pool.Init(Transform, useChildrenAsItem: false, isMoveHide: false);
            foreach (var (key, template) in templates) pool.Prepare(key, template, 1);
        }
        foreach (var (key, button) in _popped)
            if (button != null) pool.Push(key, button);
        _popped.Clear();
        Build(items, key =>
        {
            var button = pool.Pop(key);
            if (button != null) _popped.Add((key, button));
            return button;
        });
        UpdateView();
    }

    /// <summary>Builds the buttons once, and destroys the templates.</summary>
    public void SetStaticItem(string? items)
    {
        if (string.IsNullOrEmpty(items)) return;
        isStatic = true;
        if (Transform.ChildCount == 0) Log.Error("ui", "btns2中没有item: " + Name);
        if (Transform.ChildCount == 0 || ReadTemplates() is not { } templates) return;
        Build(items, key => templates.GetValueOrDefault(key)?.Copy(Transform));
        foreach (var template in templates.Values) template.DestroyNow();
        templateNum = 0;
        UpdateView();
        if (buttonList is [var first, ..]) SetSelectButton(first.Name);
    }

    Dictionary<string, SceneObject>? ReadTemplates()
    {
        var templates = new Dictionary<string, SceneObject>();
        templateNum = Transform.ChildCount;
        for (var i = 0; i < templateNum; i++)
        {
            var child = Transform.Child(i);
            if (child.Get<ZVUILayout>()?.align != ZVUILayout.Align.Auto)
            {
                Log.Error("ui", "btns2的子节点必须为自动布局: " + Name);
                return null;
            }
            var key = child.Name.Replace("_tab_group", "", StringComparison.Ordinal);
            if (i == 0) _defaultItemName = key;
            if (templates.TryAdd(key, child.SceneObject)) continue;
            Log.Error("ui", $"The button group '{Name}' has two templates with the key '{key}'. Rename one of them");
            return null;
        }
        return templates;
    }

    void Build(string items, Func<string, SceneObject?> take)
    {
        buttonList.Clear();
        foreach (var entry in items.Split(','))
        {
            var (key, name) = entry.IndexOf(':') is > 0 and var colon ? (entry[..colon], entry[(colon + 1)..]) : (_defaultItemName, entry);
            if (take(key) is not { } button) continue;
            button.Name = name + "_group_btn";
            button.Transform.LocalScale = Vector3.One;
            button.Active = true;
            button.Transform.SiblingIndex = templateNum + buttonList.Count;
            BindStatus(button.Transform);
        }
    }

    /// <summary>Shows the buttons, but not the templates and spare buttons beside them, and lays them out.</summary>
    public void UpdateView()
    {
        SceneObject.Active = true;
        DropDestroyed();
        var share = ((RectTransform)Transform).Rect.Size / Math.Max(buttonList.Count, 1);
        foreach (var button in buttonList)
        {
            ZVUINew.SetActive(true, button.Transform);
            if (expand && button.Transform is RectTransform rect)
                Resize(rect, dir == Direction.Vertical
                    ? rect.Rect.Size with { Y = share.Y }
                    : rect.Rect.Size with { X = MathF.Floor(share.X) });
        }
        Show(_selectedBtn);
        Get<ZVUILayout>()?.UpdateView();
    }

    /// <summary>What lies in the rectangle grows with it, except for hairlines and for what its layout sizes or places.</summary>
    static void Resize(RectTransform rect, Vector2 size)
    {
        var growth = size - rect.Rect.Size;
        var children = Enumerable.Range(0, rect.ChildCount)
            .Select(rect.Child)
            .OfType<RectTransform>()
            .Select(child => (child, child.Rect.Size))
            .ToList();
        ZVUIUtils.SetSize(rect, size);
        foreach (var (child, old) in children)
        {
            var layout = child.Get<ZVUILayout>();
            if (layout?.align == ZVUILayout.Align.Auto) continue;
            var added = growth;
            if (old.X <= 1 || layout?.autoWidth == true) added.X = 0;
            if (old.Y <= 1 || layout?.autoHeight == true) added.Y = 0;
            Resize(child, old + added);
        }
    }
}
