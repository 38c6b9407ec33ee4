/*
 * Checks motions, the pool that takes objects back while they still move, the rectangle packer and
 * the search for emoji sequences. Motion tests start tweens on scene objects, advance time by hand
 * through Update, Frame or Frames, and then compare positions and callback counts. The number of
 * updates matters, because several kinds of motion spend their first update on starting and only
 * then advance. The packer and search tests need no frames and check returned places directly.
 */
using System.Numerics;
using Client.Presentation.Props;
using Client.Resources.Pools;
using Client.UI.Framework.Motions;
using Client.UI.Widgets.Texts.Emoji;
using Client.WorldMap.Cells;
using DynamicAtlas;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Texts;
using Testing;
using Xunit;
using ZVTweenExtend;
using static Engine.Tweens.TransformTweens;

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
        // The first update reports the start, so index 1 is a quarter of the way, index 3 three
        // quarters and index 4 the end. Symmetry means that the values at the two quarters add up
        // to 1, even for the last curve, which dips below 0 and so also rises above 1.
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
        // The inner Run happens while the outer motion is still finishing on the same object. The
        // end of the outer one must not remove the new one, whose three relative moves of 10 add
        // up to 30.
        Tween.Run(item, CallFunc.create(() => Tween.Run(item, Repeat.Create(Move.Create(0.1f, new Vector3(10, 0, 0), PosType.Local), 3))));
        Frames(40);
        Assert.Equal((30, false), (item.Transform.LocalPosition.X, Tween.IsRunning(item)));
    }

    [Fact]
    public void A_callback_that_fails_ends_its_motion()
    {
        var item = new SceneObject("item");
        var calls = 0;
        Allow("on purpose");
        // The count in the message would rise if the failing call were tried again on a later
        // frame.
        Tween.Run(item, CallFunc.create(() => throw new InvalidOperationException($"on purpose {++calls}")));
        Frames(5);
        Assert.Equal((1, false), (calls, Tween.IsRunning(item)));
    }

    /// <summary>
    /// EndMotions puts the objects at rest at once but holds the callbacks back: the slide is at
    /// its goal in spite of its delay, the endless pulse is back at scale one, and no call has come
    /// yet. Later frames deliver the calls without moving anything again.
    /// </summary>
    [Fact]
    public void A_pooled_object_comes_to_rest_and_its_motions_still_call_back()
    {
        var way = new Vector3(9, 0, 0);
        var item = new SceneObject("item").Transform;
        var slide = new SceneObject("slide", item).Transform;
        var pulse = new SceneObject("pulse", item).Transform;
        var wheel = new SceneObject("wheel", item).Transform;
        var mill = new SceneObject("mill", item).Add<TweenRotate>();
        mill.endValue = way;
        mill.duration = 1;
        var calls = 0;
        item.TweenLocalPosition(way, 1).OnComplete(() => calls++);
        slide.TweenLocalPosition(way, 1).SetDelay(1).OnComplete(() => calls++);
        pulse.TweenScale(Vector3.Zero, 1).SetLoops(-1, thereAndBack: true);
        Tween.Run(wheel.SceneObject, Repeat.Create(Sequence.Create(Move.Create(1, way, PosType.Local), CallFunc.create(() => calls++)), 0));
        Frames(10);
        PooledObject.EndMotions(item);
        Assert.Equal((way, Vector3.One, 0), (slide.LocalPosition, pulse.LocalScale, calls));

        slide.LocalPosition = Vector3.Zero;             // the next user's place
        var before = (item.LocalPosition, item.LocalScale, slide.LocalPosition, pulse.LocalScale);
        var angle = mill.Transform.LocalEuler;
        Frames(10);
        Assert.Equal(before, (item.LocalPosition, item.LocalScale, slide.LocalPosition, pulse.LocalScale));
        // One call each comes from the item, the slide and the wheel. The wheel's repeat with
        // count 0 ends after a single round, so it rests at 9 and not further on.
        Assert.Equal((3, way), (calls, wheel.LocalPosition));
        // The TweenRotate component is not ended with the other motions and keeps turning.
        Assert.NotEqual(angle, mill.Transform.LocalEuler);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_coin_pays_though_the_pool_has_it_back_before_its_flight_ends(bool isHidden)
    {
        var pool = CoinPool();
        var payments = 0;
        for (var i = 0; i < 3; i++)
        {
            var coin = pool.GetItem("coin")!;
            // The first step gives the coin back to the pool while its other motions are under
            // way. Each coin must still pay three times, through this sequence, through the curve
            // and through the second of two chained scalings, so three coins make 9.
            Tween.Run(coin.SceneObject, Sequence.Create(CallFunc.create(() => pool.AddItem(coin)),
                Move.Create(0.2f, Vector3.One, PosType.Local), CallFunc.create(() => payments++)));
            coin.SceneObject.GetOrAdd<ZVCurveMove>().Begin([Vector3.One, Vector3.Zero], 0.2f, () => payments++);
            coin.TweenScale(default, 0.2f).OnComplete(() => coin.TweenScale(Vector3.One, 0.2f).OnComplete(() => payments++));
            Frames(3);
            // Hiding the pool's unused coins before the flights would have ended must not swallow
            // a payment.
            if (isHidden) pool.SetOtherDeactive();
            Assert.Equal(Vector3.Zero, coin.LocalPosition);
        }
        Frames(40);
        Assert.Equal(9, payments);
    }

    [Fact]
    public void A_pool_keeps_a_coin_until_it_has_ended_what_the_last_callbacks_set_in_motion()
    {
        var pool = CoinPool();
        var coin = pool.GetItem("coin")!;
        // Starting with the coin itself makes the later NotSame fail too if the asker's callback
        // does not run.
        var given = coin;
        // The completion callback starts another scaling, so returning the coin sets a new motion
        // going that has to be ended before the coin is handed out again.
        coin.TweenScale(Vector3.Zero, 1).OnComplete(() => coin.TweenScale(Vector3.One, 1));
        // This tween of zero length asks the pool for a coin during the frames in which the
        // returned one is still being settled, and must get a different one.
        new SceneObject("asker").Transform.TweenScale(Vector3.One, 0).OnComplete(() => given = pool.GetItem("coin"));
        pool.AddItem(coin);
        Frames(2);
        Assert.NotSame(coin, given);
        Assert.Same(coin, pool.GetItem("coin"));
    }

    MapItemPool CoinPool()
    {
        Allow("curve_move_cuver");
        ResMgr.Init();
        var root = new SceneObject("pool").Transform;
        // GetItem is later asked for "coin", the name of this child, which is put below the root
        // before Init is called.
        _ = new SceneObject("coin", root);
        var pool = new MapItemPool();
        pool.Init(root, 1, 9);
        return pool;
    }

    [Fact]
    public void Random_inserts_and_returns_never_overlap()
    {
        var packer = new RectanglePacker(256, 256, 1);
        var random = new Random(1);
        for (var step = 0; step < 500; step++)
        {
            // About one step in three gives a random area back, so that inserts have to work among
            // gaps as well as in fresh space.
            if (packer.RectangleCount > 0 && random.Next(3) == 0)
                packer.ReturnArea(packer.GetRectangle(random.Next(packer.RectangleCount)));
            packer.InsertRectangle(random.Next(4, 80), random.Next(4, 80), step);
            var placed = Enumerable.Range(0, packer.PackRectangles()).Select(packer.GetRectangle).ToList();
            // Each placed rectangle is compared with the other placed ones and with the free
            // areas, but free areas are not compared with one another. The strict comparisons let
            // edges touch.
            foreach (var a in placed)
                Assert.DoesNotContain(placed.Concat(packer.FreeAreas),
                    b => a != b && a.x < b.right && b.x < a.right && a.y < b.bottom && b.y < a.bottom);
        }
    }

    [Fact]
    public void The_scene_rolls_its_counter_and_finds_the_family() =>
        Assert.Contains("At 14, 8 long:  1f468-200d-1f469-200d-1f466", PlaySample("motion"));

    [Fact]
    public void The_packer_reuses_a_returned_area()
    {
        var packer = new RectanglePacker(256, 256, 1);
        // With a padding of 1 the second area starts at 50 + 1 = 51 and the third at 51 + 100 + 1
        // = 152; the fourth finds no room.
        Assert.Equal([(0, 0), (0, 51), (0, 152), null], new[] { Place(100, 50), Place(120, 100), Place(60, 60), Place(200, 90) });
        packer.ReturnArea(packer.GetRectangle(1));
        // The 90 by 90 area takes the returned place at 51. The next goes right of the 60 wide one
        // and below the new one, at 60 + 1 = 61 and 51 + 90 + 1 = 142.
        Assert.Equal([(0, 51), (61, 142), (0, 213)], new[] { Place(90, 90), Place(120, 100), Place(30, 30) });
        // Each area counts with its padding, and the returned one no longer counts: 101 * 51 + 61
        // * 61 + 91 * 91 + 121 * 101 + 31 * 31 = 30335.
        Assert.Equal(30335, packer.mCurFillArea);

        (int, int)? Place(int width, int height)
        {
            // A rectangle that fits is appended, so the count from before is its index; an
            // unchanged count means that there was no room.
            var count = packer.RectangleCount;
            packer.InsertRectangle(width, height, 0);
            return packer.PackRectangles() > count ? (packer.GetRectangle(count).x, packer.GetRectangle(count).y) : null;
        }
    }

    [Fact]
    public void A_call_comes_on_its_second_update()
    {
        var item = new SceneObject("item");
        var frame = 0;
        var calls = new List<int>();
        Tween.Run(item, Sequence.Create(CallFunc.create(() => calls.Add(frame)), Move.Create(0.5f, Vector3.One, PosType.Local),
            CallFunc.create(() => calls.Add(frame))));
        // The loop advances the very variable that the callbacks capture, so each records the
        // frame in which it ran. The last call starts in frame 6 and fires in frame 7.
        for (frame = 1; frame < 10; frame++) Frame(0.25);
        Assert.Equal([2, 7], calls);            // the move takes frames 3 to 5
    }

    [Fact]
    public void The_older_motions_pass_their_midpoints_and_allocate_nothing()
    {
        SceneObject jumper = new("jumper"), model = new("model");
        var renderer = model.Add<MeshRenderer>();
        // The first point is the end and the other two are the controls: halfway, x is 3/8 * 100 +
        // 1/8 * 100 = 50 and y is 3/8 * (100 + 100) = 75.
        var arc = new cctween.ccBezierConfig(new Vector3(100, 0, 0), new Vector3(0, 100, 0), new Vector3(100, 100, 0));
        cctween.Tween.Run(jumper, new cctween.Spawn(
            new cctween.Jump(8, new Vector3(300, 0, 0), 50, 3, cctween.PosType.local),
            new cctween.Scale(8, new Vector3(2)).Smoothness(cctween.SmoothType.Back)));
        cctween.Tween.Run(model, new cctween.Spawn(new cctween.Bezier(8, arc), new cctween.Alpha3D(8, 1, 0, true)));

        // One frame starts the motions and 16 of 0.25 make 4 of their 8 seconds. That is the top
        // of the second of three jumps, while the scale has already overshot its goal of 2.
        Frames(17, 0.25);
        Assert.Equal((new Vector3(150, 50, 0), new Vector3(50, 75, 0)), (jumper.Transform.LocalPosition, model.Transform.LocalPosition));
        Assert.Equal(2.087698, jumper.Transform.LocalScale.X, 1e-5);
        Assert.Equal(new Vector4(1, 1, 1, 0.5f), renderer.Material.Get("_Color").Vector);
        Assert.Equal(0, LeastAllocation(static () => Frame()));
    }

    [Fact]
    public void A_second_roll_replaces_the_first_and_removes_the_component()
    {
        var label = RectTransform.Create("label", null).SceneObject.Add<Text>();
        var roll = label.SceneObject.Add<ZVTweenLabel>();
        roll.TweenNum(null, 0, 100, 2, 3);
        Frames(5);

        var before = GC.GetAllocatedBytesForCurrentThread();
        // The new roll starts while the first is still running, and the label must end on its
        // number alone. The limit of 50,000 bytes over 200 frames allows about 250 per frame.
        roll.TweenNum(null, 0, 5_000_000, 2, 1);
        Frames(200);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 50_000);
        Assert.Equal(("5000000", null, Vector3.One), (label.Content, label.Get<ZVTweenLabel>(), label.Transform.LocalScale));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.5f)]
    public void A_flight_without_its_timing_curve_ends_on_its_last_point_and_calls_back_once(float duration)
    {
        Allow("curve_move_cuver");
        ResMgr.Init();
        var flight = new SceneObject("coin").Add<ZVCurveMove>();
        var calls = 0;
        flight.Begin([Vector3.Zero, new Vector3(0, 9, 0), new Vector3(4, 0, 0)], duration, () => calls++);
        // Four frames of 0.3 run past both durations, so a repeated callback would be counted.
        Frames(4, 0.3);
        Assert.Equal((new Vector3(4, 0, 0), 1), (flight.Transform.Position, calls));
    }

    [Fact]
    public void A_looping_tween_starts_over_when_its_object_is_shown()
    {
        var item = new SceneObject("item") { Active = false };
        var tween = item.Add<ZVTweenPosition>();
        tween.style = ZVTweener.Style.Loop;
        tween.endValue = new Vector3(8, 0, 0);
        tween.duration = 1;
        for (var showing = 0; showing < 2; showing++)
        {
            item.Active = true;
            // The position is checked before any frame has run: the second showing must jump from
            // 2 back to 0 at once.
            Assert.Equal(0, item.Transform.LocalPosition.X);
            // Five frames make 1.25 rounds of one second, and a quarter of the way to 8 is 2.
            Frames(5, 0.25);
            Assert.Equal(2, item.Transform.LocalPosition.X, 1e-3);
            item.Active = false;
        }
    }

    [Fact]
    public void A_search_takes_the_leftmost_and_longest_sequence_and_a_bad_name_is_logged()
    {
        Expect("1f6zz");
        var index = new AtlasIndexAsset
        {
            imageList = [.. "1f468 1f468-200d-1f469-200d-1f466 0023-fe0f-20e3 1f6zz".Split(' ')
                .Select(name => new ImageFrame { name = name })]
        };
        // Each pair is the place in the text and the length found there. The incomplete family
        // falls back to the man alone, 2 long, and the first # is passed over because only the
        // second has the whole sequence behind it. A lone # matches nothing.
        Assert.Equal([(1, 8), (0, 2), (1, 3), null], new[] { "a👨‍👩‍👦", "👨‍👩", "##\ufe0f\u20e3👨", "#" }.Select(text =>
            index.SearchFrame(text, 0) is { } found ? (found.index, found.len) : ((int, int)?)null));
    }
}
