using System.Numerics;
using Client.Common;
using Client.UI.Facade;
using Client.UI.Framework.Views;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Client.UI.Widgets.Tabs;

/// <summary>A list of tabs of which one is shown at a time, chosen by name. It also tells listeners of clicks on its own object.</summary>
class ZVUITabGroup : Behaviour, IMoveActive
{
    [Setting] public List<SceneObject> tabList = [];

    /// <summary>The tab that the window builder's preview shows, by its name in the XML.</summary>
    [Setting] public string editorActiveTabName = "";

    /// <summary>Where each tab stood at the first switch. A copy needs it too, because its hidden tabs may have been moved away.</summary>
    [Setting] List<Vector3> _listPosition = [];

    Action<RectTransform>? onTabClickedCallback;
    bool _hasInitUseMoveActive;

    [Setting] public bool UseMoveActive { get; set; }

    public string ActiveTabName { get; protected set; } = "";

    public virtual void AddAllChildAsTab()
    {
        for (var i = 0; i < Transform.ChildCount; i++) tabList.Add(Transform.Child(i).SceneObject);
    }

    /// <summary>Shows the tab at this path with everything below it, and hides the others.</summary>
    public virtual void Active(string tabName) => ActiveTab(tabName, allActive: true);

    /// <summary>Like Active, but leaves the objects below the tab as they are.</summary>
    public void ActiveSelf(string tabName) => ActiveTab(tabName, allActive: false);

    /// <summary>The switch between a button's two looks. A group that fades its tabs doesn't do so while it hides them by moving.</summary>
    public void ActiveButtonGroupTab(string tabName)
    {
        EnsureInitUseMoveActive();
        if (UseMoveActive) ActiveTab(tabName, allActive: true);
        else Active(tabName);
    }

    /// <summary>Null removes all listeners.</summary>
    public void AddOnClickTabListener(Action<RectTransform>? callback) =>
        onTabClickedCallback = callback == null ? null : onTabClickedCallback + callback;

    public void RemoveOnClickTabListener(Action<RectTransform>? callback) => onTabClickedCallback -= callback;

    /// <summary>
    /// Whether a tab group or a list hides its parts by moving them away. Its window decides, but below a mask it never does.
    /// Outside a window the result is `otherwise`.
    /// </summary>
    internal static bool HidesByMoving(Transform group, bool otherwise) =>
        group.SceneObject.GetAbove<ViewBase>(activeOnly: false) is { } view
            ? view.UseGameObjectActive && group.SceneObject.GetAbove<RectMask>(activeOnly: false) == null
            : otherwise;

    protected override bool WakesHidden => true;

    protected override void Awake() => Get<ZVUIEvent>()?.onClick = _ => onTabClickedCallback.CallAll((RectTransform)Transform);

    void EnsureInitUseMoveActive()
    {
        if (_hasInitUseMoveActive) return;
        _hasInitUseMoveActive = true;
        UseMoveActive = HidesByMoving(Transform, UseMoveActive);
    }

    void ActiveTab(string tabName, bool allActive)
    {
        EnsureInitUseMoveActive();
        for (var i = _listPosition.Count; i < tabList.Count; i++)
            _listPosition.Add(tabList[i] != null ? tabList[i].Transform.LocalPosition : default);
        var chosen = Transform.Find(tabName) ?? TabNamed(tabName);
        for (var i = tabList.Count - 1; i >= 0; i--)
        {
            if (tabList[i] == null) continue;
            var tab = tabList[i].Transform;
            if (tab == chosen) ActiveTabName = tabName;
            if (UseMoveActive) Move(tab, tab == chosen, _listPosition[i]);
            else if (allActive) ZVUINew.SetActive(tab == chosen, tab);
            else tab.SceneObject.Active = tab == chosen;
        }
    }

    /// <summary>A tab that lies deeper than a direct child is also known by its bare name.</summary>
    Transform? TabNamed(string name)
    {
        foreach (var tab in tabList)
            if (tab != null && tab.Name == name) return tab.Transform;
        return null;
    }

    static void Move(Transform tab, bool isShown, Vector3 place)
    {
        tab.Get<ZVUILayout>()?.ignoreSelf = !isShown;
        if (isShown && !tab.SceneObject.Active) ZVUINew.SetActive(true, tab);
        if (isShown) tab.LocalPosition = place;
        else ZVUIPool.Hide(tab.SceneObject, byMoving: true);
    }
}
