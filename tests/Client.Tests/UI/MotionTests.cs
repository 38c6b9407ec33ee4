using System.Numerics;
using DynamicAtlas;
using Engine.Objects;
using Testing;
using Xunit;
using ZVTweenExtend;

namespace Client.Tests.UI;

public sealed class MotionTests : Headless
{
    [Theory]
    [InlineData(1, 0.146447)]
    [InlineData(2, 0.03125)]
    [InlineData(3, 0.125)]
    [InlineData(4, 0.015625)]
    [InlineData(5, -0.099682)]
    public void Curves_are_symmetric_and_end_on_one(int curve, double atQuarter)
    {
        var values = new List<float>();
        var motion = Progress.Create(1, 0, 1, values.Add).Smoothness((SmoothType)curve);
        for (var i = 0; i < 5; i++) motion.Update(0.25f);
        Assert.Equal(atQuarter, values[1], 1e-5);
        Assert.Equal(1 - atQuarter, values[3], 1e-5);
        Assert.Equal(1, values[4]);
    }

    [Fact]
    public void A_callback_may_start_the_next_motion_of_its_own_object()
    {
        var item = new SceneObject("item");
        Tween.Run(item, CallFunc.create(() => Tween.Run(item, Repeat.Create(Move.Create(0.1f, new Vector3(10, 0, 0), PosType.Local), 3))));
        Frames(40);
        Assert.Equal((30, false), (item.Transform.LocalPosition.X, Tween.IsRunning(item)));
    }

    [Fact]
    public void Random_inserts_and_returns_never_overlap()
    {
        var (packer, random) = (new RectanglePacker(256, 256, 1), new Random(1));
        for (var step = 0; step < 500; step++)
        {
            if (packer.RectangleCount > 0 && random.Next(3) == 0) packer.ReturnArea(packer.GetRectangle(random.Next(packer.RectangleCount)));
            packer.InsertRectangle(random.Next(4, 80), random.Next(4, 80), step);
            var placed = Enumerable.Range(0, packer.PackRectangles()).Select(packer.GetRectangle).ToList();
            foreach (var a in placed)
                Assert.DoesNotContain(placed.Concat(packer.FreeAreas), b => a != b && a.x < b.right && b.x < a.right && a.y < b.bottom && b.y < a.bottom);
        }
    }

    [Fact]
    public void The_scene_rolls_its_counter_and_finds_the_family() => Assert.Contains("At 14, 8 long:  1f468-200d-1f469-200d-1f466", PlaySample("motion"));

    [Fact]
    public void The_packer_reuses_a_returned_area()
    {
        var packer = new RectanglePacker(256, 256, 1);
        Assert.Equal([(0, 0), (0, 51), (0, 152), null], new[] { Place(100, 50), Place(120, 100), Place(60, 60), Place(200, 90) });
        packer.ReturnArea(packer.GetRectangle(1));
        Assert.Equal([(0, 51), (61, 142), (0, 213)], new[] { Place(90, 90), Place(120, 100), Place(30, 30) });
        Assert.Equal(30335, packer.mCurFillArea);

        (int, int)? Place(int width, int height)
        {
            var count = packer.RectangleCount;
            packer.InsertRectangle(width, height, 0);
            return packer.PackRectangles() > count ? (packer.GetRectangle(count).x, packer.GetRectangle(count).y) : null;
        }
    }
}
