/*
 * Stacks three squares before a camera that draws into a single pixel, whose colour tells which
 * one lies on top. Red and green belong to a group and blue doesn't, and the group's order changes
 * between the readings.
 */
using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Xunit;

namespace Visual.Tests;

public sealed class SortingGroupTests : Drawn
{
    [Fact]
    public void A_group_sorts_as_one_thing_and_its_members_keep_their_order()
    {
        var red = Square(new Color(1, 0, 0), 9);
        var green = Square(new Color(0, 1, 0), 1);
        Square(new Color(0, 0, 1), 5);
        var group = new SceneObject("group").Add<SortingGroup>();
        red.SetParent(group.Transform);
        green.SetParent(group.Transform);
        var target = new RenderTexture(1, 1);
        Shapes.Camera().Target = target;

        // Red's 9 counts only inside the group, whose own order is still below blue's 5.
        Assert.Equal(new Color32(0, 0, 255), Top());
        group.SortingOrder = 6;
        Assert.Equal(new Color32(255, 0, 0), Top());
        group.SortingOrder = 0;
        group.Enabled = false;
        // Without the group red's 9 meets blue's 5 directly, and the group's 0 no longer matters.
        Assert.Equal(new Color32(255, 0, 0), Top());

        Color32 Top()
        {
            Frame();
            target.Read();
            return target.Pixels[0];
        }
    }

    static Transform Square(Color color, int order)
    {
        var square = Shapes.Square(Vector3.Zero, color, 3);
        square.SortingOrder = order;
        return square.Transform;
    }
}
