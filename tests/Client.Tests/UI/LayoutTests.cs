/*
 * Checks ZVUILayout by building small trees of nodes, running a layout pass and comparing the
 * rectangles that come out. Node makes a box with a layout below a given parent or the shared
 * root, and Place and Places turn results into text, so that one comparison covers position and
 * size. Tests set sizes and flags first, then start the pass through UpdateView, LayoutView or a
 * cached ZVUILayoutTree, and read the rectangles last.
 */
using System.Globalization;
using System.Numerics;
using Client.UI.Framework;
using Client.UI.Framework.Statuses;
using Client.UI.Widgets.Layout;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Xunit;
using Align = Client.UI.Widgets.Layout.ZVUILayout.Align;

namespace Client.Tests.UI;

/// <summary>Rectangles are written "left,top widthxheight", counted from the parent's top-left corner.</summary>
public sealed class LayoutTests : UITest
{
    static ZVUILayout Node(Component? parent, float width, float height, Align align = Align.Auto)
    {
        var layout = Box("node", parent?.Transform ?? Root, width, height).SceneObject.Add<ZVUILayout>();
        layout.align = align;
        return layout;
    }

    /// <summary>
    /// Positions are relative to pivots and y points up, so the edges are worked out from both
    /// rectangles and the vertical distance is taken downwards from the parent's top.
    /// </summary>
    static string Place(Transform child)
    {
        var rect = ((RectTransform)child).Rect;
        var parent = ((RectTransform)child.Parent!).Rect;
        float left = child.LocalPosition.X + rect.XMin - parent.XMin, top = parent.YMax - child.LocalPosition.Y - rect.YMax;
        // Adding 0 turns a negative zero into a plain one, which would otherwise be printed as
        // "-0" and fail the comparison.
        return FormattableString.Invariant(
            $"{MathF.Round(left, 2) + 0:0.##},{MathF.Round(top, 2) + 0:0.##} {rect.Width:0.##}x{rect.Height:0.##}");
    }

    static string Places(Component parent) =>
        string.Join(" | ", Enumerable.Range(0, parent.Transform.ChildCount).Select(i => Place(parent.Transform.Child(i))));

    static Vector2 Size(ZVUILayout layout) => layout.rectTransform!.Rect.Size;

    /// <summary>
    /// In the first case the padding leaves 230 of 250 for a row: 100 + 5 + 100 fits, the third
    /// child does not and starts at 4 + 40 + 5 = 49, so the height is 49 + 20 + 6 = 75. A child
    /// wider than the row still stays in the first one. With autoWidth nothing wraps, even at 425,
    /// and a parent without children shrinks to zero despite its padding.
    /// </summary>
    [Theory]
    [InlineData(false, "100x40 100x30 100x20", "10,4 100x40 | 115,4 100x30 | 10,49 100x20", 250, 75)]
    [InlineData(false, "300x40 20x20", "10,4 300x40 | 10,49 20x20", 250, 75)]
    [InlineData(true, "100x40 60x50", "10,4 100x40 | 115,4 60x50", 185, 60)]
    [InlineData(true, "200x10 200x10", "10,4 200x10 | 215,4 200x10", 425, 20)]
    [InlineData(true, "", "", 0, 0)]
    public void Children_flow_in_rows(bool autoWidth, string sizes, string places, float width, float height)
    {
        var parent = Node(null, 250, 500);
        parent.padding = new Border(10, 10, 4, 6);
        parent.childSpacing = new Vector2(5);
        parent.autoWidth = autoWidth;
        parent.autoHeight = true;
        foreach (var size in sizes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            float[] sides = [.. size.Split('x').Select(side => float.Parse(side, CultureInfo.InvariantCulture))];
            // An off-centre pivot shows that the flow places edges and not pivots.
            Node(parent, sides[0], sides[1]).rectTransform!.Pivot = new Vector2(0.2f, 0.9f);
        }
        parent.UpdateView();
        Assert.Equal((places, new Vector2(width, height)), (Places(parent), Size(parent)));
    }

    /// <summary>
    /// The vertical margin is a percentage of the parent's full height, 2.5% of 200 = 5. TopLeft is
    /// then 1 + 5 and 3 + 5, and BottomRight is 300 - 10 - 5 - 40 = 245 and 200 - 20 - 5 - 20 =
    /// 155. Centring ignores the padding but adds the margin: (300 - 40) / 2 + 5 = 135.
    /// </summary>
    [Theory]
    [InlineData("TopLeft", "6,8")]
    [InlineData("TopCenter", "135,8")]
    [InlineData("TopRight", "245,8")]
    [InlineData("CenterLeft", "6,95")]
    [InlineData("CenterCenter", "135,95")]
    [InlineData("CenterRight", "245,95")]
    [InlineData("BottomLeft", "6,155")]
    [InlineData("BottomCenter", "135,155")]
    [InlineData("BottomRight", "245,155")]
    public void A_pinned_child_keeps_its_margin_from_the_padding(string align, string corner)
    {
        var parent = Node(null, 300, 200);
        parent.padding = new Border(1, 10, 3, 20);
        var child = Node(parent, 40, 20, Enum.Parse<Align>(align));
        child.margin = new Vector2(5, 2.5f);
        child.marginByPercent = new Vector2Bool(false, true);
        parent.LayoutView(null);
        Assert.Equal(corner + " 40x20", Places(parent));
    }

    [Fact]
    public void A_part_that_its_look_hides_is_left_out_until_it_is_shown()
    {
        var parent = Node(null, 300, 50);
        ZVUILayout first = Node(parent, 40, 20), badge = Node(parent, 30, 20), last = Node(parent, 50, 20);
        var look = badge.SceneObject.Add<ZVUIStatusTrans>();
        look.maskShow = true;
        look.Looks = [new() { Names = ["on"] }, new() { Names = ["off"], show = false }];
        // Each row gives the first child's width, the badge's status, and the expected badge and
        // left edge of the last child. Shown, the badge's 30 pushes that edge from 40 to 70;
        // hidden, the last child closes up to 60. Being hidden is recognised by a parked position,
        // not by an inactive object.
        foreach (var (width, name, places) in ((float, string, string)[])
            [(40, "on", "40,0 30x20 70"), (60, "off", "hidden 60"), (80, "off", "hidden 80"), (80, "on", "80,0 30x20 110")])
        {
            ZVUILayout.SetRectSize(first.rectTransform, width, 20);
            look.SetStatus(name);
            parent.UpdateView();
            Assert.Equal(places,
                $"{(ZVUISettings.IsParked(badge.Transform.Position) ? "hidden" : Place(badge.Transform))} "
                    + $"{Place(last.Transform).Split(',')[0]}");
        }
        look.SetStatus("off");
        look.SetStatus("on");
        Assert.Equal("80,0 30x20", Place(badge.Transform));         // where the last layout put it, also without another
    }

    [Fact]
    public void A_filling_child_stays_in_its_row_whatever_the_fractions()
    {
        // The fixed seed makes a failure repeatable. The ranges always leave something to fill: at
        // worst 900 - 16 - 2 * 400 - 2 * 9 = 66.
        var random = new Random(5);
        var parent = Node(null, 0, 100);
        ZVUILayout first = Node(parent, 0, 20), filling = Node(parent, 0, 20), last = Node(parent, 0, 20);
        filling.fillWidth = true;
        parent.padding = new Border(7, 9, 0, 0);
        for (var i = 0; i < 100; i++)
        {
            parent.childSpacing = new Vector2(random.NextSingle() * 9, 0);
            ZVUILayout.SetRectSize(parent.rectTransform, 900 + random.NextSingle() * 700, 100);
            foreach (var fixedOne in (ZVUILayout[])[first, last])
                ZVUILayout.SetRectSize(fixedOne.rectTransform, random.NextSingle() * 400, 20);
            parent.LayoutView(null);
            // The last child's right edge must meet the right padding of 9, and its centre must
            // lie 10 below the top, half its height. If rounding made the row a fraction too wide,
            // the child would wrap and miss that second number.
            Near(Size(parent).X - 9, -10, last.rectTransform!.AnchoredPosition + new Vector2(Size(last).X / 2, 0));
        }
    }

    /// <summary>
    /// The frame takes the text's size plus its own padding, 30 + 100 + 10 by 4 + 20 + 6, and the
    /// bubble, as extendDst, follows it. The card adds 8 above and below, which gives 46 and moves
    /// the next child of the page to 46.
    /// </summary>
    [Fact]
    public void A_frame_and_its_ancestors_follow_a_text_that_grew()
    {
        var page = Node(null, 400, 600);
        var card = Node(page, 200, 0);
        Node(page, 400, 10);
        card.autoHeight = true;
        card.padding = new Border(8, 8, 8, 8);
        var bubble = Node(card, 0, 0);
        var frame = Node(bubble, 0, 0, Align.Extend);
        var text = Node(bubble, 100, 20);
        frame.padding = new Border(30, 10, 4, 6);
        frame.extendSrc = text.rectTransform;
        frame.extendDst = bubble.rectTransform;
        bubble.autoHeight = true;
        ZVUILayout.UpdateView(page.rectTransform);
        Assert.Equal(("0,0 140x30 | 30,4 100x20", "0,0 200x46 | 0,46 400x10"), (Places(bubble), Places(page)));
        // Both hold the same padding object, so changing it through one changes the other as well.
        Assert.Same(frame.padding, bubble.padding);

        ZVUILayout.SetRectSize(text.rectTransform, 100, 60);
        // The pass starts at the text alone, yet must climb to the page: 40 more in the text
        // becomes 70 in the frame and 86 in the card.
        text.UpdateView();
        Assert.Equal(("0,0 140x70 | 30,4 100x60", "0,0 200x86 | 0,86 400x10"), (Places(bubble), Places(page)));
    }

    [Theory]
    [InlineData(false, 60)]
    [InlineData(true, 300)]         // the cached tree also measures children without a layout
    public void Walks_skip_what_is_ignored_or_inactive_itself(bool cached, float height)
    {
        var holder = Box("inactive ancestor", Root);
        // Only a node's own active flag counts, so an inactive ancestor does not stop the layout
        // below it.
        holder.SceneObject.Active = false;
        var parent = Node(holder, 0, 0);
        parent.autoWidth = true;
        parent.autoHeight = true;
        Node(parent, 500, 500).ignoreSelf = true;
        Node(parent, 500, 500).SceneObject.Active = false;
        var closed = Node(parent, 50, 60);
        // With ignoreChild the node keeps its 50 despite autoWidth, and its child stays centred at
        // (50 - 10) / 2 = 20 and (60 - 10) / 2 = 25.
        closed.ignoreChild = true;
        closed.autoWidth = true;
        Node(closed, 10, 10);
        // This box has no ZVUILayout. It raises the height from 60 to 300 in the cached walk and
        // is left out of the other.
        Box("bare", parent.Transform, 10, 300, y: -120);

        var tree = new ZVUILayoutTree();
        ZVUILayout.GetLayoutTree(parent.rectTransform, tree);
        if (cached) ZVUILayout.UpdateView(tree);
        else ZVUILayout.UpdateView(parent.rectTransform);
        Assert.Equal((new Vector2(50, height), "0,0 50x60", "20,25 10x10"), (Size(parent), Place(closed.Transform), Places(closed)));
    }

    [Fact]
    public void A_second_pass_allocates_nothing_and_dirties_nothing()
    {
        // Fractional sizes are used so that a result which drifts between equal passes would show
        // up as a dirtied image.
        var page = Node(null, 400.3f, 600);
        var dirtied = 0;
        for (var i = 0; i < 10; i++)
        {
            var row = Node(page, 380.7f, 0);
            row.autoHeight = true;
            Node(row, 33.3f, 20);
            Node(row, 10, 10, Align.TopRight);
            var filling = Node(row, 0, 20);
            filling.fillWidth = true;
            filling.SceneObject.Add<Image>().VerticesDirtied += () => dirtied++;
        }
        var tree = new ZVUILayoutTree();
        ZVUILayout.GetLayoutTree(page.rectTransform, tree);
        // Both ways of updating run once before measuring, so that first-time allocations and the
        // real size changes are over when the counters start.
        ZVUILayout.UpdateView(tree);
        page.UpdateView();

        dirtied = 0;
        var before = GC.GetAllocatedBytesForCurrentThread();
        ZVUILayout.UpdateView(tree);
        page.UpdateView();
        Assert.Equal((0, 0), (GC.GetAllocatedBytesForCurrentThread() - before, dirtied));
    }
}
