/*
 * Drives a TimelinePlayer over one short timeline, Ride, and compares the times, poses and calls
 * that come out of it. Open writes Ride to a file, loads it as a resource and sets up a stage with
 * the cart and the dust that the tracks act on and a Listener that the calls reach. Further tests
 * cover faulty files and tweens along a path.
 */
using System.Numerics;
using Engine.Animating;
using Engine.Animating.Timelines;
using Engine.Content;
using Engine.Objects;
using Engine.Tweens;
using Testing;
using Xunit;

namespace Engine.Tests.Animating;

public sealed class TimelineTests : Headless
{
    sealed class Listener : Behaviour
    {
        public readonly List<string> Heard = [];

        void Hear(string text)
        {
            // Noting the cart's place with the text shows that the pose belongs to the moment of
            // the event, not to the end of the frame.
            Heard.Add($"{text} at {Transform.Find("cart")!.LocalPosition.X:0.#}");
            if (text == "pause") SceneObject.Get<TimelinePlayer>()!.Pause();
        }
    }

    /// <summary>
    /// The cart goes 20 units per second of its clip at half speed, so x is 10 times the time, up
    /// to 40. From 4 to 5 it fades to 60, which makes 50 at 4.5. The dust is on from 1 to 3.
    /// </summary>
    const string Ride = """
        { "Length": 5, "Tracks": [
          { "Kind": "AnimateTrack", "Name": "ride", "Target": "cart", "Clips": [
            { "Length": 4, "Speed": 0.5, "Tracks": [{ "Member": "Transform.LocalPosition", "Keys": [[0, [0, 0, 0]], [2, [40, 0, 0]]] }] },
            { "Start": 4, "Fade": 1, "Tracks": [{ "Member": "Transform.LocalPosition", "Keys": [[0, [60, 0, 0]]] }] } ] },
          { "Kind": "ActivateTrack", "Target": "dust", "Clips": [{ "Start": 1, "Length": 2 }] },
          { "Kind": "CallTrack", "Clips": [
            { "Start": 0, "Method": "Hear", "Argument": "a" }, { "Start": 1, "Method": "Hear", "Argument": "b" },
            { "Start": 2, "Method": "Hear", "Argument": "c" }, { "Start": 3, "Method": "Hear", "Argument": "pause" } ] } ] }
        """;

    /// <summary>
    /// xUnit makes a new instance for each test case, so no two share a folder.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("timelines").FullName;

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    Timeline? Load(string json)
    {
        File.WriteAllText(Path.Combine(_folder, "ride.timeline.json"), json);
        Resources.AddFolder(_folder);
        return Resources.Load<Timeline>("ride");
    }

    (TimelinePlayer Player, List<string> Heard, Transform Cart, SceneObject Dust) Open()
    {
        var root = new SceneObject("stage");
        var cart = new SceneObject("cart");
        var dust = new SceneObject("dust");
        cart.Transform.SetParent(root.Transform);
        dust.Transform.SetParent(root.Transform);
        var player = root.Add<TimelinePlayer>();
        player.Timeline = Load(Ride);
        return (player, root.Add<Listener>().Heard, cart.Transform, dust);
    }

    [Fact]
    public void Events_that_advance_their_own_timeline_do_not_overflow_the_stack()
    {
        var player = new SceneObject("stage").Add<TimelinePlayer>();
        // All 30,000 calls lie at time 0, and each advances the player that is raising it. Nested
        // in one another they would need as many levels of stack.
        player.Timeline = new Timeline
        {
            Tracks = [new CallTrack { Clips = [.. Enumerable.Repeat(new CallClip { Method = "Advance", Argument = "1" }, 30_000)] }],
        };
        player.Play();
        Frame();
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void Each_event_comes_once_in_a_long_frame_and_may_pause_the_timeline()
    {
        var (player, heard, cart, dust) = Open();
        var stops = 0;
        player.Stopped += _ => stops++;
        player.Play();
        // At this scale a frame of 0.2 covers 4 seconds. Frames alone would mean the inherited
        // method, hence the full namespace.
        Engine.Frames.Clock.Scale = 20;
        Frames(2, 0.2);
        Assert.Equal(["a at 0", "b at 10", "c at 20", "pause at 30"], heard);
        Assert.Equal((3, true, true, 0), (player.Time, player.IsPaused, dust.Active, stops));

        // The rest runs past the end at 5: the pause isn't heard again, the cart keeps its last
        // pose and the time is back at 0.
        player.Resume();
        Frames(2, 0.2);
        Assert.Equal((4, 60, false, 1, 0), (heard.Count, cart.LocalPosition.X, dust.Active, stops, player.Time));
    }

    [Fact]
    public void Setting_the_time_poses_at_once_and_raises_nothing_that_it_skips()
    {
        var (player, heard, cart, dust) = Open();
        player.Pause();
        foreach (var (time, x, dusty) in new[] { (4.5, 50f, false), (0.5, 5f, false), (1.5, 15f, true) })
        {
            player.Time = time;
            Assert.Equal((x, dusty), (cart.LocalPosition.X, dust.Active));
        }
        Frames(3, 0.25);
        player.Play();
        Frames(3, 0.25);
        // Play goes on from 1.5 to 2.25 and passes only the call at 2; those at 0 and 1 were
        // jumped over.
        Assert.Equal(["c at 20"], heard);
        Assert.Equal(0, LeastAllocation(() => Frame(0.001)));
    }

    [Fact]
    public void A_bound_animator_rests_while_the_last_pose_is_held_and_starts_anew_afterwards()
    {
        var (player, _, cart, _) = Open();
        var animator = new SceneObject("figure").Add<Animator>();
        var rise = new AnimationClip
        {
            Tracks = [new AnimationTrack("", "Transform.LocalScale", KeyShape.Linear, [0, 1], [Vector4.Zero, Vector4.One])]
        };
        animator.Controller = new AnimatorController { Layers = [new AnimatorLayer { States = [new() { Name = "rise", Clip = rise }] }] };
        Frames(2, 0.25);
        player.Bind("ride", animator.SceneObject);
        player.Holds = true;
        player.Time = 4.5;
        player.Play();
        Frames(4, 0.25);
        // The animator got to scale 0.5 beforehand and stays there while the timeline runs from
        // 4.5 past its end. The cart stays at 0, for Bind gave its track to the figure.
        Assert.Equal((60, 0.5f, 0, true),
            (animator.Transform.LocalPosition.X, animator.Transform.LocalScale.X, cart.LocalPosition.X, player.IsPlaying));

        player.SceneObject.Active = false;
        Frame(0.25);
        // Started anew, the clip is at 0.25; going on from 0.5 would give 0.75.
        Assert.Equal(0.25f, animator.Transform.LocalScale.X);
    }

    [Theory]
    [InlineData("""{ "Kind": "Dance", "Name": "x" }""", "track 'x': there is no kind of track 'Dance'")]
    [InlineData("""{ "Kind": "CallTrack", "Name": "x", "Clips": [{}, { "Start": -1 }] }""", "track 'x', Clips: item 1: Start: can't be negative")]
    [InlineData("""{ "Kind": "SoundTrack", "Clips": [{ "Sound": "nothing" }] }""", "track 'SoundTrack', Clips: item 0: Sound: there is no SoundClip")]
    [InlineData("null", "Tracks: can't hold null")]
    public void A_bad_file_names_the_track_and_the_clip(string track, string error)
    {
        Expect(error);
        Assert.Null(Load($$"""{ "Tracks": [{{track}}] }"""));
    }

    [Theory]
    [InlineData(PathKind.Linear, 4, 0)]
    [InlineData(PathKind.CatmullRom, 4, 0)]
    [InlineData(PathKind.CubicBezier, 3.5f, 0.5f)]
    public void A_path_is_walked_at_an_even_speed_from_where_the_object_stands(PathKind kind, float halfwayX, float halfwayZ)
    {
        var walker = new SceneObject("walker").Transform;
        Vector3 corner = new(4, 0, 0), end = new(4, 0, 4);
        // The straight lines are 1, 3 and 4 long, so half of 8 ends at the corner, however the
        // points divide the way. The Bezier points are the end and then two controls: halfway, x
        // is (3 * 4 + 3 * 4 + 4) / 8 = 3.5 and z is 4 / 8 = 0.5.
        Vector3[] points = kind switch
        {
            PathKind.Linear => [new(1, 0, 0), corner, end],
            PathKind.CatmullRom => [corner, end],
            _ => [end, corner, corner],
        };
        walker.TweenAlong(points, 1, kind).SetEase(Ease.Linear);
        Frames(2, 0.25);
        Assert.True(Vector3.Distance(walker.Position, new Vector3(halfwayX, 0, halfwayZ)) < 0.01f, $"{walker.Position}");
        Frames(2, 0.25);
        Assert.Equal(end, walker.Position);
    }
}
