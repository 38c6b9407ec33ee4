using System.Numerics;
using Client.Common;
using Client.Common.Behaviours;
using Engine.Objects;
using Engine.Rays;
using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Common;

public sealed class SmallHelperTests : Headless
{
    [Fact]
    public void A_trigger_tells_what_comes_and_goes()
    {
        var heard = new List<string>();
        var trigger = new SceneObject("trigger");
        var volume = trigger.Add<BoxCollider>();
        var listener = trigger.Add<ColliderTriggerListener>();
        listener.onEnter = other => heard.Add("+" + other.Name);
        listener.onExit = other => heard.Add("-" + other.Name);
        var guest = new SceneObject("guest");
        guest.Add<BoxCollider>();
        (float X, bool IsTrigger, bool On)[] moves =
        [
            (0, false, true), (5, false, true), (0, true, false), (5, true, false), (0.5f, true, true), (0.6f, true, true), (5, true, true),
        ];
        foreach (var (x, isTrigger, on) in moves)
        {
            volume.IsTrigger = isTrigger;
            RayCast.AutoSimulation = on;
            guest.Transform.Position = new Vector3(x, 0, 0);
            Frames(3);
        }
        Assert.Equal(["+guest", "-guest"], heard);

        for (var i = 0; i < 2; i++) new SceneObject("neighbour").Add<BoxCollider>();
        listener.onEnter = _ => trigger.DestroyNow();
        guest.Transform.Position = default;
        Frames(3);
        RayCast.AutoSimulation = false;
        Assert.False(trigger.IsAlive());
    }

    [Fact]
    public void A_failed_add_leaves_both_sides_of_a_dictionary()
    {
        var both = new BiDictionary<string, int> { { "a", 1 } };
        Assert.Throws<ArgumentException>(() => both.Add("b", 1));
        Assert.Throws<ArgumentException>(() => both.Add("a", 2));
        Assert.Equal((1, "a", false), (both.Count, both.GetReversed(1), both.TryGetValueReversed(2, out _)));
        both.Remove("a", 1);
        Assert.False(both.TryGetValueReversed(1, out _));
    }

    [Fact]
    public void A_released_array_is_handed_out_once_and_cleared()
    {
        MathEx.NewArray(2, 3, out int[,] first);
        first[1, 2] = 7;
        MathEx.ReleaseArray(first);
        MathEx.ReleaseArray(first);

        MathEx.NewArray(2, 3, out float[,] _);
        MathEx.NewArray(3, 2, out int[,] turned);
        MathEx.NewArray(2, 3, out int[,] second);
        MathEx.NewArray(2, 3, out int[,] third);
        Assert.Equal((false, true, 0, false), (turned == first, second == first, second[1, 2], third == first));
    }

    [Fact]
    public void Angles_are_in_degrees()
    {
        Assert.Equal((90f, 0f), (new Vector2(1, 0).Angle(new Vector2(0, 1)), Vector3.Zero.Angle(Vector3.One)));
        Assert.Equal("[1,2.5,-3]", VectorExtend.ToString(new Vector3(1, 2.5f, -3)));
    }
}
