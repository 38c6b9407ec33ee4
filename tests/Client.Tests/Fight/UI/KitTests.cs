/*
 * Checks how the fight UI's buttons, item lists, item functions and circle items behave. The tests
 * build small trees of boxes, under a window where input or layout matters, and let frames pass so
 * that the tree is laid out before it is used. Mouse and Tap then act on the middle of the screen,
 * where the boxes lie, and the results are read from child order, scale, position and the calls
 * that listeners heard.
 */
using System.Numerics;
using Client.Tests.UI;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.UI;

public sealed class KitTests : UITest
{
    /// <summary>
    /// The Image gives the box something that the pointer can hit.
    /// </summary>
    static RectTransform Picture(string name, Transform parent)
    {
        var rect = Box(name, parent);
        rect.SceneObject.Add<Image>();
        return rect;
    }

    /// <summary>
    /// Posted input is handled in later frames, so two of them pass before the caller checks
    /// anything.
    /// </summary>
    static void Mouse(InputKind kind)
    {
        Input.Post(InputEvent.Mouse(kind, Screen.Width / 2f, Screen.Height / 2f));
        Frames(2);
    }

    [Fact]
    public void A_pressed_item_grows_in_place_in_front_of_its_siblings_and_goes_back()
    {
        var list = Box("item_parent", Window("Fight").Transform);
        var item = Picture("0", list);
        // The pivot in the top left corner is the hard case, since scaling about it would push the
        // item to the right and down. While pressed, the item's position is its centre (0, 0), and
        // after the release it is the corner again: (-50, 50) for a box of 100 by 100.
        var topLeft = new Vector2(0, 1);
        item.Pivot = topLeft;
        item.AnchorMax = topLeft;
        item.AnchorMin = topLeft;
        Box("1", list);
        UIButton.Get(item.SceneObject);
        List<string> heard = [];
        var listener = UIEventListener.Get(item.SceneObject);
        listener.onClick = _ => heard.Add("click");
        listener.onPress = (_, down) => heard.Add($"press {down}");
        listener.onHover = (_, over) => heard.Add($"hover {over}");
        Frame();

        Mouse(InputKind.ButtonDown);
        // The pressed item becomes the last child, which puts it in front of its siblings.
        Assert.Equal(("1 0", 1.1f, Vector3.Zero), (ChildNames(list), item.LocalScale.X, item.LocalPosition));
        Mouse(InputKind.ButtonUp);
        Assert.Equal(("0 1", 1, new Vector3(-50, 50, 0), new Vector2(0, 1)),
            (ChildNames(list), item.LocalScale.X, item.LocalPosition, item.Pivot));
        Assert.Equal(["hover True", "press True", "press False", "click"], heard);

        Mouse(InputKind.ButtonDown);
        // Disabling the button in the middle of a press must not leave the item enlarged or in
        // front. The check comes after the release, so either step may undo the press.
        UIButton.Get(item.SceneObject).SetEnable(false);
        Mouse(InputKind.ButtonUp);
        Assert.Equal(("0 1", 1), (ChildNames(list), item.LocalScale.X));
    }

    [Theory]
    [InlineData(true, "button")]
    [InlineData(false, "behind")]
    public void A_grey_button_ignores_presses_and_may_let_them_through(bool blocks, string hit)
    {
        var window = Window("Fight").Transform;
        Picture("behind", window);
        var button = UIButton.Get(Picture("button", window).SceneObject);
        // Both ways keep the button from growing under a press. After SetEnable(false) it still
        // takes the hit, while after SetActiveNew(false) the hit reaches the picture behind it.
        if (blocks) button.SetEnable(false);
        else button.SetActiveNew(false);
        Frame();
        Mouse(InputKind.ButtonDown);
        Assert.Equal((hit, Vector3.One), (HitAt(0, 0), button.Transform.LocalScale));
    }

    [Theory]
    [InlineData("Left", 100, 0, 0, 0)]
    [InlineData("Center", 100, 0, -50, 0)]
    [InlineData("VCenter", 0, -40, 0, 20)]
    public void A_list_reuses_its_items_and_closes_the_gaps_of_hidden_ones(string align, float x, float y, float listX, float listY)
    {
        var list = Box("list", Window("Fight").Transform);
        var template = Box("template", null, 100, 40).SceneObject;
        for (var i = 0; i < 3; i++) UIItem.CreateItem(list, template, i);
        // ClearList hides the items and keeps them as children. Items 0 and 2 are then taken again
        // and item 1 stays hidden, which is why the names are still "0 1 2" at the end.
        UIItem.ClearList(list);
        UIItem.CreateItem(list, template, 0);
        var last = UIItem.CreateItem(list, template, 2)!.Transform;
        UIItem.SetItemAlign(Enum.Parse<eItemAlignType>(align), list);
        // Items are 100 wide and 40 high. Item 2 takes the second place, at x 100 and not 200,
        // because the hidden item 1 leaves no gap. To centre the two, the list itself moves by
        // half a step: -50 across, or 20 up for a step of -40.
        Assert.Equal(("0 1 2", new Vector3(x, y, 0), new Vector3(listX, listY, 0)),
            (ChildNames(list), last.LocalPosition, list.LocalPosition));
        // The 1 asks for one parent in front of the item's own name.
        Assert.Equal("list/2", UIItem.GetHierarchyPath(last, 1));
    }

    [Fact]
    public void Item_functions_pass_over_what_is_missing_and_keep_one_choice()
    {
        RectTransform first = Box("first", null), second = Box("second", null);
        var before = Picture("choice", first).SceneObject;
        var now = Picture("choice", second).SceneObject;
        UIItem.SetItemChoice(first);
        // The choice is remembered across parents, so choosing in the second box hides the mark in
        // the first.
        UIItem.SetItemChoice(second);
        UIItem.SetImage(second, "choice", "no number");
        Assert.Equal((false, true), (before.ActiveSelfNew(), now.ActiveSelfNew()));
        // The child exists but has no label. The call answers null and must not show the hidden
        // child by the way.
        Assert.Null(UIItem.SetText(first, "choice", "no label there"));
        Assert.False(before.ActiveSelfNew());
        Assert.Null(UIItem.SetCD(first, "nothing", 1, 0));
        UIItem.SetStarNum(first, 3);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_circle_item_reports_one_click_and_hides_outside_its_range(bool hasButton)
    {
        var target = Picture("item", Window("Fight").Transform).SceneObject;
        // The order is set before the circle item is added, so a SortOrder of 5 shows that the
        // item takes over what its target already has.
        UIItem.SetOrder(target, 5);
        if (hasButton) target.Add<Button>();
        var item = target.Add<UICircleItem>();
        var clicks = 0;
        item.m_maxLayoutIndex = 1;
        item.m_onClickItem = _ => clicks++;
        item.Init();
        Frame();
        Tap(0, 0);
        // With a maximum of 1, CircleID 1 is already out of range, and OnReset then disables the
        // Canvas. The count of clicks must be 1 with and without a Button on the target, so no tap
        // is reported twice.
        item.CircleID = 1;
        item.OnReset();
        Assert.Equal((1, 5, false), (clicks, item.SortOrder, target.Get<Canvas>()!.Enabled));
    }
}
