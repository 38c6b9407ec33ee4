/*
 * Builds a tester's menu from template children found by path. Picking a variant stores it in the
 * client, fills the group with one cloned button per save point of that variant and opens the
 * list. A clicked clone carries its node's number as its object name, which is parsed back to load
 * that node before the panel closes. Skipping takes another path: it tears down the timeline and
 * the map, switches the scene and notifies Lua.
 */
using System.Globalization;
using System.Numerics;
using Client.UI.Facade;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace ZorvGame;

/// <summary>Lets a tester pick the prologue's variant, jump to one of its save points, or skip it.</summary>
sealed class UIPanelABTest : UIBase
{
    const float NodeGap = 8;

    /// <summary>
    /// Each number is both the value stored in test_ABTest and the key into VersionNodes. Each name
    /// must exist in the template, or Child throws during Init.
    /// </summary>
    static readonly (int Variant, string Button)[] s_variants = [(0, "ABtn"), (1, "BBtn"), (-1, "DefaultBtn")];

    Transform nodeRoot = null!, grip = null!;
    SceneObject jumpNodePre = null!;

    public override void Init()
    {
        // Must come first, because it sets m_root, which Child searches.
        base.Init();
        nodeRoot = Child("static/BG/ArchiveNodes");
        grip = Child("static/BG/ArchiveNodes/Group");
        jumpNodePre = Child("static/BG/ArchiveNodes/JumpNodePre").SceneObject;
        // The pattern stays hidden; CloneNodeItems activates each copy itself.
        jumpNodePre.Active = false;
        foreach (var (variant, name) in s_variants) OnClick(VariantButton(name), _ => OnStageSelect(variant));
        OnClick(Child("static/BG/ArchiveNodes/Close"), _ => OnNodeClose());
        OnClick(Child("static/BtnSkip"), _ => OnClickSkip());
        OnNodeClose();
    }

    /// <summary>0 is A, 1 is B, and -1 the default.</summary>
    public void OnStageSelect(int index)
    {
        Client.Inst()!.test_ABTest = index;
        if (GameArchiveMgr.VersionNodes.TryGetValue(index, out var nodes))
        {
            foreach (var (variant, name) in s_variants) SetSelectShow(VariantButton(name), variant == index);
            CloneNodeItems(nodes);
        }
        nodeRoot.SceneObject.Active = true;
    }

    public static void SetSelectShow(Transform button, bool selected) => button.LocalScale = new Vector3(selected ? 1.5f : 1);

    /// <summary>Replaces the nodes' buttons with a centred row of new ones, each named by its node's number.</summary>
    public void CloneNodeItems(int[]? ids)
    {
        if (ids == null) return;
        // The pattern button sits beside the group, not in it, so emptying the group spares it.
        ZVUINew.DestroyAllChilds(grip.SceneObject);
        foreach (var (place, id) in ids.Index())
        {
            var button = (RectTransform)jumpNodePre.Copy(grip).Transform;
            var label = button.Child(0).Get<Text>()!;
            var name = id.ToIntString();
            label.Content = name;
            label.SceneObject.Name = name;
            button.SceneObject.Name = name;
            // Offsets are counted from the middle of the row. With three buttons 100 wide, places
            // 0, 1 and 2 give -108, 0 and 108; with two, -54 and 54. Dividing by 2f keeps the half
            // that an even count needs.
            button.AnchoredPosition = new Vector2((place - (ids.Length - 1) / 2f) * (button.SizeDelta.X + NodeGap), 0);
            button.SceneObject.Active = true;
            OnClick(button, OnNodeClick);
        }
    }

    public void OnNodeClick(SceneObject button)
    {
        // Relies on the name that CloneNodeItems gave the button; Parse throws on anything but an
        // integer.
        GameArchiveMgr.Instance.Load((GameArchiveNode)int.Parse(button.Name, CultureInfo.InvariantCulture));
        LayoutMgr.Instance.ClosePanel(LogicModuleIndex.eLM_PanelABTest);
    }

    /// <summary>
    /// Init also calls this for the starting state. It resets only the display: the variant in
    /// test_ABTest stays chosen.
    /// </summary>
    public void OnNodeClose()
    {
        nodeRoot.SceneObject.Active = false;
        foreach (var (_, name) in s_variants) SetSelectShow(VariantButton(name), false);
    }

    public void OnClickSkip()
    {
        TimelineManager.Instance.ReleaseTimeline();
        CGlobalCommonMgr.ForceLeaveMapDestroy(bForce: true);
        CGlobalCommonMgr.SwitchGameScene(isSLG: true);
        UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_guidetolua, "170");
    }

    Transform VariantButton(string name) => Child("static/BG/TempFuncRoot/" + name);

    /// <summary>
    /// Assigns rather than adds, so a second call for the same button replaces its action.
    /// </summary>
    static void OnClick(Transform button, Action<SceneObject> action) => UIEventListener.Get(button.SceneObject).onClick = action;
}
