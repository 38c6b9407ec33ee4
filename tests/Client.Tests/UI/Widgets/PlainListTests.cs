/*
 * Drives the list widgets as a screen would: a template box lies under a panel, entries are added
 * with a callback that fills each row, and UpdateView turns the entries into copies of the
 * template. The checks then read the scene itself, that is names, sizes, positions and child
 * counts, so they also catch rows that were left over or made twice. The pool is tested directly
 * as well, through its Pop and Push. A log message that a call should write is announced with
 * Expect before that call.
 */
using System.Numerics;
using Client.UI.Widgets.Layout;
using Client.UI.Widgets.Lists;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Texts;
using Xunit;

namespace Client.Tests.UI.Widgets;

/// <summary>The pool, the short list, the ticker and the grid.</summary>
public sealed class PlainListTests : UITest
{
    /// <summary>
    /// xUnit builds a new instance for each test case, so the window made at first use is shared
    /// within one case only.
    /// </summary>
    Transform Page => field ??= Window("Lists").Transform;

    /// <summary>
    /// Keeps the sibling order, so results can be compared as sequences. Templates and spare rows
    /// drop out because they are inactive.
    /// </summary>
    static List<RectTransform> Shown(Transform parent) =>
        [.. Enumerable.Range(0, parent.ChildCount).Select(i => (RectTransform)parent.Child(i)).Where(child => child.SceneObject.Active)];

    [Fact]
    public void The_pool_gives_back_by_hash_and_hides_by_moving()
    {
        var parent = Box("parent", Page);
        var pool = new ZVUIPool();
        Box("a", parent).SceneObject.Add<ZVUILayout>();
        pool.Init(parent, true, isMoveHide: true);
        var first = pool.Pop("a")!;
        var second = pool.Pop("a")!;
        // The hash has to decide here: "first" goes back before "second", so a pool that handed
        // out its latest item would fail the Pop with "x".
        pool.Push("a", first, "x");
        pool.Push("a", second);
        // Hidden by moving means still active, but far to the left and ignored by the layout. Pop
        // has to undo the latter.
        Assert.True(first.Active && first.Get<ZVUILayout>()!.ignoreSelf && first.Transform.Position.X < -1000);
        Assert.Same(first, pool.Pop("a", "x"));
        Assert.False(first.Get<ZVUILayout>()!.ignoreSelf);
        // Destroyed while it lies in the pool; the next Pop must still hand out an object.
        second.DestroyNow();
        Assert.True(pool.Pop("a") != null);
        Expect("pop item faild, can not find 'b' list");
        Assert.Null(pool.Pop("b"));
    }

    /// <summary>
    /// Two rows of 125.1 take 250.2, and the list ends at 251. Two of 149.25 take 298.5, and the
    /// expected width is 300, equal to originWidth.
    /// </summary>
    [Theory]
    [InlineData(149.25f, 300)]
    [InlineData(125.1f, 251)]
    public void A_short_list_reuses_its_rows_and_shrinks_to_them(float rowWidth, float width)
    {
        var list = Box("list", Page).SceneObject.Add<ZVUIList>();
        list.objectPanel = Box("panel", list.Transform);
        list.autoShrinkWidth = true;
        list.originWidth = 300;
        list.objectPanel.SceneObject.Add<ZVUILayout>();
        Box("a", list.objectPanel, rowWidth, 40).SceneObject.Add<ZVUILayout>().align = ZVUILayout.Align.Auto;
        var id = list.AddSetItemFunc(static (row, data, _) => row.SceneObject.Name = $"{data}", true);
        // The 1 is the last index and not a count, so this makes the rows "0" and "1".
        list.AddItemsByIndexOneType("a", 1, id);
        list.UpdateView();
        // The second fill must take the same two rows again: with the template they make the three
        // children counted below.
        list.RestoreItem();
        list.AddItemsByIndexOneType("a", 1, id);
        list.UpdateView();
        Assert.Equal(["0", "1"], Shown(list.objectPanel).Select(row => row.Name));
        Assert.Equal((3, width), (list.objectPanel.ChildCount, ((RectTransform)list.Transform).Rect.Width));
    }

    [Fact]
    public void A_spare_row_loses_the_name_that_its_callback_gave_it()
    {
        var list = Box("list", Page).SceneObject.Add<ZVUIList>();
        list.objectPanel = Box("panel", list.Transform);
        Box("a", list.objectPanel);
        foreach (var names in (object[][])[["sword", "shield"], ["shield"]])
        {
            // The second round needs one row, so the other goes spare and must be called "a"
            // again, like the template.
            list.AddItems("a", names, static (row, name, _) => row.SceneObject.Name = $"{name}");
            list.UpdateView();
        }
        Assert.Equal("a a shield", ChildNames(list.objectPanel));
    }

    [Fact]
    public void A_callback_that_fills_its_short_list_or_ticker_anew_leaves_only_the_new_entries()
    {
        var list = Box("list", Page).SceneObject.Add<ZVUIList>();
        var ticker = Box("ticker", Page).SceneObject.Add<ZVUIMarquee>();
        list.objectPanel = Box("panel", list.Transform);
        ticker.objectPanel = Box("panel", ticker.Transform);
        Box("a", list.objectPanel);
        Box("a", ticker.objectPanel);
        // Runs while UpdateView is still making rows. The inner fill has no callback, which ends
        // the recursion; if the outer pass went on with its third entry, more than two rows would
        // show.
        list.AddItems("a", [1, 2, 3], (_, _, _) =>
        {
            list.AddItems("a", [1, 2], null);
            list.UpdateView();
        });
        list.UpdateView();
        ticker.AddItems("a", [1, 2, 3], (_, _, index) =>
        {
            if (index > 0) return;
            ticker.AddItems("a", [1, 2], null, true);
            ticker.UpdateView(0, 0);
        }, true);
        ticker.UpdateView(0, 0);
        Assert.Equal((2, 2), (Shown(list.objectPanel).Count, Shown(ticker.objectPanel).Count));
    }

    [Fact]
    public void The_ticker_makes_its_passes_and_gives_a_long_text_more_time()
    {
        var ticker = Box("ticker", Page, 400, 40).SceneObject.Add<ZVUIMarquee>();
        ticker.objectPanel = Box("panel", ticker.Transform);
        var news = Box("news", ticker.objectPanel);
        // Inactive, so its width of 900 must not count. If it did, the start position below would
        // be 200 + 450 = 650.
        Box("hidden", news, 900).SceneObject.Add<Text>().SceneObject.Active = false;
        Box("label", news).SceneObject.Add<Text>();
        ticker.SetEditorItems(0, 0, "1:3", "h:2");
        ticker.UpdateView(0, -1);           // without items it stays idle
        ticker.AddItems("news", [100f, 300f], static (item, width, index) =>
        {
            item.SceneObject.Name = $"{index}";
            ((RectTransform)item.Find("label")!).SizeDelta = new((float)width!, 40);
        }, true);
        ticker.UpdateView(0, 2);
        // The item starts just outside the right edge: half of the ticker's 400 plus half of the
        // label's 100.
        Assert.Equal(250, Shown(ticker.objectPanel).Single().AnchoredPosition.X);
        var seconds = "";
        for (var i = 0; i < 70; i++)
        {
            // Half a second passes before and after each reading, which puts it in the middle of a
            // second, away from the changes.
            Frames(2, 0.25);
            seconds += Shown(ticker.objectPanel).Single().Name;
            Frames(2, 0.25);
        }
        // In each of the two passes the first text has 2 seconds and the second 30. The last text
        // then stays, so 2 + 30 + 2 + 36 fills the 70 seconds.
        Assert.Equal("00" + new string('1', 30) + "00" + new string('1', 36), seconds);
        Assert.Equal(Vector2.Zero, Shown(ticker.objectPanel).Single().AnchoredPosition);
    }

    /// <summary>A grid with the templates that it needs, and "thing" for its content.</summary>
    internal static ZVUIGrid Grid(Transform page)
    {
        // Only objPanel is assigned. The other parts are tied to the grid by name and place alone,
        // so renaming one here breaks the setup.
        var grid = Box("grid", page, 600, 300).SceneObject.Add<ZVUIGrid>();
        var root = Box("grid_root", grid.Transform);
        var pool = Box("item_pool", root);
        grid.objPanel = Box("objects_panel", root);
        var row = Box("grid_list_item", pool);
        var inner = Box("cell_content", row);
        var backgrounds = Box("row_bg_status", row);
        foreach (var name in (string[])["cell_item_content", "cell_line_content"]) Box(name, inner, 0, 0);
        foreach (var name in (string[])["header_bg", "normal_bg", "dark_bg", "highlight_bg"]) Box(name, backgrounds);
        foreach (var name in (string[])["row_line_item", "cell_item", "cell_line", "thing"]) Box(name, pool, 10, 10);
        return grid;
    }

    [Fact]
    public void The_grid_places_its_cells_and_sizes_its_rows()
    {
        var grid = Grid(Page);
        // Seven entries in three columns make rows of 3, 3 and 1.
        object[] heights = [10f, 10f, 10f, 41.6f, 10f, 10f, 10f];
        for (var round = 0; round < 2; round++)
        {
            grid.AddItems("thing", heights, static (item, height, _) => item.SizeDelta = new Vector2(10, (float)height!), null);
            grid.UpdateView(3, 1);
        }
        Expect("at least one column");
        // Zero columns are refused with the message, and the rows of the last valid call stay for
        // the checks.
        grid.UpdateView(0, 0);
        var rows = Shown(grid.objPanel).Where(child => child.Name == "grid_list_item").ToList();
        // Contents 10 high give a row of 26, while 41.6 is rounded up to 42.
        Assert.Equal([(26, "header_bg"), (42, "highlight_bg"), (26, "dark_bg")],
            rows.Select(r => (r.Rect.Height, Shown(r.Find("row_bg_status")!).Single().Name)));
        // The width of 600 is split into 300, 150 and 150, which puts the centres at -150, 75 and
        // 225 and the lines on the inner borders, 0 and 150. Two cells are empty because the last
        // row has one entry.
        Assert.Equal([(-150, 1), (75, 0), (225, 0)],
            Shown(rows[2].Find("cell_content/cell_item_content")!).Select(cell => (cell.AnchoredPosition.X, cell.ChildCount)));
        Assert.Equal([0, 150], Shown(rows[2].Find("cell_content/cell_line_content")!).Select(line => line.AnchoredPosition.X));
    }
}
