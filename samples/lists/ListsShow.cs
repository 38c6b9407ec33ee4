/*
 * Loads the lists script and watches how few row objects serve its long list. Step runs beside the
 * coroutine and keeps _rowObjects and the title up to date, also when there is a window and Play
 * stops early. The headless run moves the long list by hand, wheel and keys and calls Settle after
 * each, which compares the visible rows with the script's Guards table. The pager and the bag
 * follow, and the count of row objects is judged last.
 */
using System.Collections;
using System.Numerics;
using Client.UI.Framework;
using Client.UI.Widgets.Lists;
using Engine.Inputs;
using Engine.Lua;
using Engine.Objects;
using Engine.Routines;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Samples;

/// <summary>
/// Runs lists.lua, and counts the long list's row objects. A headless run drags, turns the wheel and presses the keys itself.
/// </summary>
sealed class ListsShow : WindowShow
{
    const int RowPitch = 88, MostRowObjects = 20;

    Transform? _window;
    ZVUIListView? _long;
    int _rowObjects;

    /// <summary>
    /// Usable only once _window is set, and throws if the card has no list.
    /// </summary>
    ZVUIListView List(string card) => _window!.Find(card + "/list")!.Get<ZVUIListView>()!;

    protected override IEnumerator Play()
    {
        yield return AssetUpdate.Run();
        RunScript("lists");
        _window = ZVUIManager.GetViewTrans("Lists");
        Check(_window != null, "the window was loaded");
        if (!IsHeadless || _window == null) yield break;
        yield return Settle("at the start");
        yield return TryLongList();
        yield return TryOthers();
        Check(_rowObjects <= MostRowObjects, $"the long list had at most {MostRowObjects} row objects, not {_rowObjects}");
        Sample.End();
    }

    IEnumerator TryLongList()
    {
        var list = List("long");
        yield return Hand.Drag(list.Transform, new Vector2(0, 200));
        // The list flies on after the hand lets go, so both the drag and the velocity must have
        // ended. The drag covers only 200, so a position above 300 proves the flight.
        yield return Wait.Until(() => !list.IsDragging && list.Velocity == Vector2.Zero);
        Check(list.GetScrollPos().Y > 300, "the list flew on after the drag");
        yield return Settle("after a fling");

        var before = list.GetScrollPos().Y;
        Input.Post(InputEvent.Mouse(InputKind.Wheel, 0, -30));
        yield return Settle("after the wheel");
        // Each notch is worth 100. The starting position was read after Settle, so the fling adds
        // nothing to the difference.
        Check(Math.Abs(list.GetScrollPos().Y - before - 3000) < 1, "30 notches moved the list by 3,000");
        foreach (var key in (Key[])[Key.S, Key.R, Key.A, Key.J, Key.R, Key.S])
        {
            yield return Press(key);
            yield return Settle($"after the key {key}");
        }
        Check(list.IsPreviewIndex(4999), "row 5,000 is in view");
    }

    IEnumerator TryOthers()
    {
        var pager = List("pager");
        var bag = List("bag");
        yield return Hand.Drag(pager.Transform, new Vector2(-280, 20));
        yield return Wait.Seconds(1);
        Check(Math.Abs(pager.GetScrollPos().X - 288) < 1, "the pager rests on its second page");
        // A drag by zero is a click. Child 0 is the template, so child 4 is the tile with index 3.
        yield return Hand.Drag(bag.Content!.Child(4), Vector2.Zero);
        yield return Press(Key.C);
        Check(bag.GetSelectIndex() == 3 && bag.GetSelector()!.Parent == bag.Content.Child(4), "the marker is on the clicked tile");
    }

    /// <summary>
    /// Waits for the animations to end, then checks that each place in the viewport has one row, which shows that place's data.
    /// </summary>
    IEnumerator Settle(string when)
    {
        yield return Wait.Seconds(1);
        var list = List("long");
        var guards = Script<LuaTable>("Guards");
        var rows = Enumerable.Range(0, list.Content!.ChildCount).Select(i => (RectTransform)list.Content.Child(i))
            .Where(static row => row.SceneObject.Active).ToList();
        var top = list.GetScrollPos().Y;
        // Begins with the row that the viewport's top edge cuts. With top at 3,000 that is 3,000 /
        // 88, rounded down to 34, and a viewport 500 high would end with row 39, whose top is at
        // 3,432.
        for (var index = (int)(top / RowPitch); index * RowPitch < top + list.ViewPortHeight; index++)
        {
            // Rows lie at negative Y, so one at -2,992 has place 34. The label's first word is the
            // value to compare.
            var texts = rows.Where(row => (int)(-row.AnchoredPosition.Y / RowPitch) == index)
                .Select(static row => row.Find("label")!.Get<Text>()!.Content.Split(' ')[0]);
            // Comparing with a list of one fails for a missing row as well as for two rows in one
            // place. Lua tables count from 1, hence index + 1.
            Check(texts.SequenceEqual([$"{guards.Get<int>(index + 1)}"]), $"row {index} shows its own data {when}");
        }
    }

    protected override void Step()
    {
        base.Step();
        if (_window == null) return;
        _long ??= List("long");
        var count = _long.Content!.ChildCount - 1;            // one child is the template
        // The title is written only when the count changes, not on each step.
        if (count == _rowObjects) return;
        _rowObjects = count;
        _window.Find("long/title")!.Get<Text>()!.Content = $"10,000 rows on {count} objects";
    }
}
