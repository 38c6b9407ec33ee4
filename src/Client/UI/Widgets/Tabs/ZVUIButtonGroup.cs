using Client.Diagnostics;
using Engine.Objects;
using Engine.UI.Layout;

namespace Client.UI.Widgets.Tabs;

/// <summary>A row of buttons of which one is selected. Each is a tab group with a selected and an unselected look.</summary>
sealed class ZVUIButtonGroup : Behaviour
{
    public const string TAB_SELECTED = "selected_tab_status", TAB_UNSELECTED = "unselect_tab_status";

    [Setting] public List<ZVUITabGroup> buttonList = [];

    string _selectedBtn = "";

    public string SelectBtn
    {
        get => _selectedBtn;
        set => SetSelectButton(value);
    }

    public void SetSelectButton(string btnName)
    {
        buttonList.RemoveAll(static button => button == null);
        var isFound = false;
        foreach (var button in buttonList)
        {
            button.ActiveButtonGroupTab(button.Name == btnName ? TAB_SELECTED : TAB_UNSELECTED);
            isFound |= button.Name == btnName;
        }
        if (isFound) _selectedBtn = btnName;
        else Debuger.LogError("ZVUIButtonGroup: tab " + btnName + " not found!");
    }

    /// <summary>Adds a button. One that is no tab group yet becomes one, with its children as tabs.</summary>
    public void BindTabGroup(Transform item)
    {
        if (item.Get<ZVUITabGroup>() is not { } button)
        {
            button = item.SceneObject.Add<ZVUITabGroup>();
            button.AddAllChildAsTab();
        }
        buttonList.Add(button);
        Listen(button);
    }

    protected override bool WakesHidden => true;

    protected override void Awake()
    {
        buttonList.RemoveAll(static button => button == null);
        buttonList.ForEach(Listen);
        if (buttonList is [var first, ..]) SetSelectButton(first.Name);
    }

    void Listen(ZVUITabGroup button)
    {
        button.RemoveOnClickTabListener(Select);
        button.AddOnClickTabListener(Select);
    }

    void Select(RectTransform clicked) => SetSelectButton(clicked.Name);
}
