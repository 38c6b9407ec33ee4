/*
 * Checks how a rectangle follows from its anchors, pivot, anchored position and size delta, and
 * how changes travel down the tree. A root parent of 400 by 200 holds one child, which each test
 * sets up in its own way. The results are read straight after setting, without running a frame, so
 * the values must be up to date at once.
 */
using System.Numerics;
using Engine.UI;
using Engine.UI.Layout;
using Testing;
using Xunit;

namespace Engine.Tests.UI;

public sealed class RectTransformTests : Headless
{
    readonly RectTransform _parent = RectTransform.Create("parent");
    readonly RectTransform _child;

    public RectTransformTests()
    {
        // With its pivot at the lower left corner and the parent at the origin, world positions
        // equal distances from that corner. AssertEdges relies on this.
        _parent.Pivot = Vector2.Zero;
        _parent.SizeDelta = new Vector2(400, 200);
        _child = RectTransform.Create("child", _parent);
    }

    /// <summary>
    /// Each row has the anchors and the pivot (the same on both axes), then the expected edges in the parent's space. The anchored position
    /// is (10, 20) and the size delta (60, 50).
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 10, 20, 70, 70)]
    [InlineData(0.5f, 0.5f, 0.5f, 180, 95, 240, 145)]
    [InlineData(1, 1, 1, 350, 170, 410, 220)]
    [InlineData(0, 1, 0.5f, -20, -5, 440, 245)]
    [InlineData(0.25f, 0.75f, 0, 110, 70, 370, 220)]
    public void Anchors_place_and_stretch(float from, float to, float pivot, float left, float bottom, float right, float top)
    {
        _child.AnchoredPosition = new Vector2(10, 20);
        _child.SizeDelta = new Vector2(60, 50);
        // Anchors and pivot are set after position and size on purpose: they must move the edges
        // but leave those two values alone. In the fourth row the width is 400 + 60 = 460 and the
        // pivot lies at 200 + 10 = 210, so the left edge is 210 - 230 = -20.
        _child.AnchorMin = new Vector2(from);
        _child.AnchorMax = new Vector2(to);
        _child.Pivot = new Vector2(pivot);
        AssertEdges(left, bottom, right, top);
        Assert.Equal((new Vector2(10, 20), new Vector2(60, 50)), (_child.AnchoredPosition, _child.SizeDelta));

        var min = _child.OffsetMin;
        var max = _child.OffsetMax;
        // An offset is the distance of a corner from its anchor. In the third row the left edge
        // 350 less the anchor at 400 gives -50.
        Assert.Equal(new Vector2(left, bottom), min + _child.AnchorMin * _parent.SizeDelta);
        Assert.Equal(new Vector2(right, top), max + _child.AnchorMax * _parent.SizeDelta);
        // Setting one offset must leave the opposite corner where it is, so the size changes along
        // with the position.
        _child.OffsetMin = min - new Vector2(1, 2);
        _child.OffsetMax = max + new Vector2(3, 4);
        AssertEdges(left - 1, bottom - 2, right + 3, top + 4);
    }

    [Fact]
    public void The_parents_changes_reach_all_below_at_once()
    {
        _child.AnchorMin = Vector2.Zero;
        _child.AnchorMax = Vector2.One;
        _child.SizeDelta = Vector2.Zero;
        var corner = RectTransform.Create("corner", _child);
        corner.AnchorMin = Vector2.One;
        corner.AnchorMax = Vector2.One;
        // Added after the set-up, so that it counts just the changes that follow.
        var part = _child.SceneObject.Add<Part>();
        _parent.SizeDelta = new Vector2(600, 200);
        Assert.Equal((1, 600), (part.Changes, (int)_child.Rect.Width));
        // The corner hangs on the child's upper right, so the new width must pass through two
        // levels to reach it.
        Assert.Equal(new Vector3(600, 200, 0), corner.Position);
        _parent.AnchoredPosition += new Vector2(5, 5);          // moves, but stays as large
        Assert.Equal(1, part.Changes);
        Assert.Equal(new Vector3(605, 205, 0), corner.Position);
    }

    [Fact]
    public void A_position_that_is_set_moves_the_anchored_one()
    {
        // The anchors were not set, and they lie in the parent's middle at 200,100. So 210,90
        // becomes 10,-10, while the depth passes through unchanged.
        _child.LocalPosition = new Vector3(210, 90, 7);
        Assert.Equal(new Vector3(10, -10, 7), _child.AnchoredPosition3);
        _child.AnchoredPosition3 = new Vector3(1, 2, 3);
        Assert.Equal(new Vector3(201, 102, 3), _child.LocalPosition);
    }

    [Theory]
    [InlineData(true, 500, 300)]
    [InlineData(false, 500, 500)]
    public void Another_parent_keeps_the_place_in_the_world_or_the_values(bool keepWorld, float x, float y)
    {
        var other = RectTransform.Create("other");
        other.SizeDelta = new Vector2(1000);
        other.LocalPosition = new Vector3(500, 500, 0);
        _child.Position = new Vector3(500, 300, 0);
        // Either the place stays, and 500,300 is 0,-200 from the new parent's middle, or the
        // anchored zero stays, and the child lands on that middle at 500,500.
        if (!keepWorld) _child.AnchoredPosition = Vector2.Zero;
        _child.SetParent(other, keepWorld);
        Assert.Equal(new Vector3(x, y, 0), _child.Position);
        Assert.Equal(new Vector2(x, y) - new Vector2(500), _child.AnchoredPosition);
    }

    [Fact]
    public void A_copy_lies_in_the_same_place()
    {
        // Uneven values, so that one which the copy missed would show. The size is 0.6 * 400 - 20
        // = 220 by 0.6 * 200 - 20 = 100.
        _child.AnchorMin = new Vector2(0.1f);
        _child.AnchorMax = new Vector2(0.7f);
        _child.Pivot = Vector2.Zero;
        _child.AnchoredPosition = new Vector2(3, 4);
        _child.SizeDelta = new Vector2(-20);
        var copy = (RectTransform)_child.SceneObject.Copy(_parent).Transform;
        Assert.Equal((_child.Position, _child.Rect, _child.AnchoredPosition), (copy.Position, copy.Rect, copy.AnchoredPosition));
    }

    void AssertEdges(float left, float bottom, float right, float top)
    {
        var corners = new Vector3[4];
        _child.GetWorldCorners(corners);
        // The corners run clockwise from the lower left.
        Assert.Equal([new(left, bottom, 0), new(left, top, 0), new(right, top, 0), new(right, bottom, 0)], corners);
    }

    sealed class Part : UIPart
    {
        public int Changes;

        protected override void OnRectChanged() => Changes++;
    }
}
