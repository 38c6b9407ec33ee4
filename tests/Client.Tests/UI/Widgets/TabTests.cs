/*
 * Checks that tab groups, button rows and pages show exactly one state at a time, whichever way
 * they hide the rest. The boxes overlap in the middle of the window, so HitAt(0, 0) tells which
 * one is really in place and takes clicks; the active flag alone would not do, since a tab hidden
 * by moving stays active. The tests cover plain and fading groups, buttons whose looks lie deeper
 * in the tree, and values set on a page before it is first shown.
 */
using System.Numerics;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Widgets;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Tabs;
using Client.UI.Widgets.Texts;
using Engine.UI;
using Engine.UI.Controls;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using Xunit;

namespace Client.Tests.UI.Widgets;

public sealed class TabTests : UITest
{
    /// <summary>Three tabs that lie on top of each other and take clicks.</summary>
    static T Tabs<T>() where T : ZVUITabGroup, new()
    {
        // The children must exist before AddAllChildAsTab runs, since it takes what it finds. The
        // image makes a tab hittable, and the x of 10 gives it a place that can be checked after
        // it was moved away.
        var group = Box("tabs", Window("Shop").Transform).SceneObject.Add<T>();
        foreach (var name in (string[])["a", "b", "c"]) Box(name, group.Transform, x: 10).SceneObject.Add<Image>();
        group.AddAllChildAsTab();
        return group;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_the_chosen_tab_is_in_its_place_and_takes_clicks(bool hidesByMoving)
    {
        var group = Tabs<ZVUITabGroup>();
        group.UseMoveActive = hidesByMoving;
        // Going back to "a" shows that a tab that was hidden returns to its old place.
        foreach (var name in (string[])["a", "b", "a"])
        {
            ZVUINew.SetTab(group.Transform, name);
            Frame();
            Assert.Equal((name, name), (HitAt(0, 0), group.ActiveTabName));
            Assert.Equal(new Vector3(10, 0, 0), group.Transform.Find(name)!.LocalPosition);
            // "c" is never chosen. Hidden by moving it stays active, otherwise it is switched off.
            Assert.Equal(hidesByMoving, ZVUINew.GetActive(group.Transform, "c"));
        }
        Assert.Equal(0, LeastAllocation(() => group.Active("b")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_button_shows_one_look_however_deep_it_lies_and_whatever_is_laid_out(bool hidesByMoving)
    {
        var button = Box("button", Window("Shop").Transform).SceneObject.Add<ZVUITabGroup>();
        button.UseMoveActive = hidesByMoving;
        var frame = Box("frame", button.Transform).SceneObject.Add<ZVUILayout>();
        foreach (var name in (string[])[ZVUIButtonGroup.TAB_SELECTED, ZVUIButtonGroup.TAB_UNSELECTED])
        {
            var look = Box(name, frame.Transform).SceneObject;
            look.Add<Image>();
            look.Add<ZVUILayout>().align = ZVUILayout.Align.CenterCenter;
            // The looks are put into tabList directly because they lie under "frame" and are not
            // children of the button.
            button.tabList.Add(look);
        }
        var row = Box("row", Root).SceneObject.Add<ZVUIButtonGroup>();
        // The button is not a child of the row; binding alone ties them together.
        row.BindTabGroup(button.Transform);
        Box("other", row.Transform);
        row.BindTabGroup(row.Transform.Find("other")!);
        foreach (var (selected, look) in ((string, string)[])[("other", ZVUIButtonGroup.TAB_UNSELECTED),
            ("button", ZVUIButtonGroup.TAB_SELECTED), ("other", ZVUIButtonGroup.TAB_UNSELECTED)])
        {
            row.SelectBtn = selected;
            // Laying out again after the choice must not pull the parked look back to the centre.
            frame.UpdateView();
            Frame();
            Assert.Equal(look, HitAt(0, 0));
            // Both looks are active when they hide by moving, so the one in use is the one that is
            // not parked.
            Assert.Single(button.tabList, tab => tab.Active && !ZVUISettings.IsParked(tab.Transform.Position));
        }
    }

    [Fact]
    public void A_page_shows_what_was_set_on_it_before_its_first_showing()
    {
        // "STRING0" is the place for a value: "5" set on "price" gives "5 gold". "Bob" replaces
        // the whole text of "name", and the untouched "title" gets "A name".
        ZVDynDoc.SetDocLabel(new() { [7] = "A name", [8] = "STRING0 gold" });
        var made = Box("made", Window("Shop").Transform);
        made.SceneObject.Active = false;
        foreach (var (name, id) in ((string, int)[])[("name", 7), ("price", 8), ("title", 7)])
        {
            var label = Box(name, made).SceneObject;
            label.Add<Text>();
            label.Add<ZVDynDoc>().m_id = id;
        }
        var row = Box("row", made).SceneObject.Add<ZVUIButtonGroup>();
        foreach (var button in ((string[])["a", "b"]).Select(name => Box(name, row.Transform)))
        {
            button.SceneObject.Add<ZVUIEvent>();
            Box(ZVUIButtonGroup.TAB_SELECTED, button);
            Box(ZVUIButtonGroup.TAB_UNSELECTED, button);
            row.BindTabGroup(button);
        }
        var boxes = made.SceneObject.Add<ToggleGroup>();
        foreach (var name in (string[])["left", "right"]) Box(name, made).SceneObject.Add<Toggle>().Group = boxes;
        ZVUINew.SetCheckBox(true, made, "right");

        // The source is inactive, and so is its copy until all values are set. What the components
        // do at their first showing must not overwrite these values.
        var page = made.SceneObject.Copy(made.Parent).Transform;
        var heard = new List<string>();
        ZVUINew.SetTextOneStr("Bob", page, "name");
        ZVUINew.SetTextOneStr("5", page, "price");
        ZVUINew.SetBtn(page, "row/b");
        // The copy comes with "right" ticked. Ticking "left" has to clear it, even though the
        // group has not been shown yet.
        ZVUINew.SetCheckBox(true, page, "left");
        page.Find("row/a")!.Get<ZVUIEvent>()!.onClick = clicked => heard.Add(clicked.Name);

        page.SceneObject.Active = true;
        Frame();
        Assert.Equal(["Bob", "5 gold", "A name"], ((string[])["name", "price", "title"]).Select(name => ZVUINew.GetText(page, name)));
        Assert.Equal([false, true], ((string[])["a", "b"])
            .Select(name => ZVUINew.GetActive(page, $"row/{name}/{ZVUIButtonGroup.TAB_SELECTED}")));
        Assert.Equal((true, false), (ZVUINew.GetCheckBox(page, "left"), ZVUINew.GetCheckBox(page, "right")));
        // Called after the showing, to prove that the handler set before it is still in place.
        page.Find("row/a")!.Get<ZVUIEvent>()!.OnClick();
        Assert.Equal(["a"], heard);
    }

    [Fact]
    public void A_row_of_buttons_goes_on_without_a_destroyed_one()
    {
        var row = Box("row", Root).SceneObject;
        var plain = row.Add<ZVUIButtonGroup>();
        var styled = row.Add<ZVUIButtonGroup2>();
        foreach (var button in ((string[])["a", "b"]).Select(name => Box(name, row.Transform)))
        {
            plain.BindTabGroup(button);
            styled.BindStatus(button);
        }
        // Both components on the row still have "a" bound when it goes, so choosing "b" makes each
        // of them pass over a destroyed button.
        ZVUINew.DestroySelf(row.Transform.Find("a"));
        plain.SelectBtn = "b";
        styled.SelectBtn = "b";
        styled.UpdateView();
        Assert.Equal(("b", "b"), (plain.SelectBtn, styled.SelectBtn));
    }

    [Fact]
    public void A_switch_that_interrupts_a_fade_wins_and_a_destroyed_tab_is_skipped()
    {
        var group = Tabs<ZVUIAlphaTabGroup>();
        var heard = new List<string>();
        Assert.Equal(0, LeastAllocation(() => group.Active("a", needAnim: false, null, null)));
        group.Active("c", needAnim: true, () => heard.Add("c shows"), () => heard.Add("c ends"));
        Frames(25);
        // In the middle of a fade no tab takes clicks.
        Assert.Null(HitAt(0, 0));

        // The destroyed tab keeps its entry in tabList, so "b" and "c" are still found at 1 and 2
        // below.
        group.tabList[0].DestroyNow();
        group.Active("b", needAnim: true, () => heard.Add("b shows"), () => heard.Add("b ends"));
        Frames(45);
        // "c ends" is missing on purpose: an interrupted switch never reports its end, even after
        // its time has passed.
        Assert.Equal(["c shows", "b shows", "b ends"], heard);
        Assert.Equal(("b", 1, 0), (HitAt(0, 0), group.tabList[1].Get<CanvasGroup>()!.Alpha, group.tabList[2].Get<CanvasGroup>()!.Alpha));
    }
}
