/*
 * Plays small hand-made clips through an Animator and checks position, state, time and events
 * after chosen steps of time. Play builds a figure with one layer and an Ear that notes events,
 * Walk and Hold make clips whose position gives away the time or the weight, and See puts the
 * current state into a short text. The tests set parameters or call the animator directly, run
 * Frame with a number of seconds and compare. That number, not the real clock, decides the results
 * expected.
 */
using System.Numerics;
using Engine.Animating;
using Engine.Drawing;
using Engine.Objects;
using Testing;
using Xunit;

namespace Engine.Tests.Animating;

public sealed class AnimatorTests : Headless
{
    sealed class Ear : Behaviour
    {
        public readonly List<string> Heard = [];
        void Hear(string text) => Heard.Add(text);
        /// <summary>
        /// The event's argument is text; doubling it shows that it arrived as a number, so "1.5" is
        /// heard as 3.
        /// </summary>
        void Count(float number) => Heard.Add($"{number * 2}");
    }

    /// <summary>A clip that moves its object 10 units to the right.</summary>
    static AnimationClip Walk(float length, bool loops, params AnimationEvent[] events) => new()
    {
        Loops = loops,
        Events = events,
        Tracks = [new AnimationTrack("", "Transform.LocalPosition", KeyShape.Linear, [0, length],
            [Vector4.Zero, new Vector4(10, 0, 0, 0)])],
    };

    static AnimationEvent Say(float time, string text) => new() { Time = time, Method = "Hear", Argument = text };

    /// <summary>
    /// After counts in lengths of the state being left: 1.5 on a clip of half a second means 0.75
    /// seconds. An empty From stands for whichever state is current.
    /// </summary>
    static AnimatorTransition Lead(string from, string to, float after = 0, float duration = 0, params string[] conditions) =>
        new() { From = from, To = to, After = after, Duration = duration, If = conditions };

    static readonly AnimatorParameter s_wave = new() { Name = "wave", Kind = ParameterKind.Trigger };
    static readonly AnimatorParameter s_speed = new() { Name = "speed", Default = 1 };
    static readonly AnimatorParameter s_open = new() { Name = "open", Kind = ParameterKind.Flag };

    /// <summary>
    /// Declares the same three parameters whatever states come in, so a condition can name them
    /// without more setup. A controller with a faulty transition makes this method throw, before a
    /// frame has run.
    /// </summary>
    static Animator Play(AnimatorState[] states, params AnimatorTransition[] transitions)
    {
        var animator = new SceneObject("figure").Add<Animator>();
        animator.SceneObject.Add<Ear>();
        animator.Controller = new AnimatorController
        {
            Parameters = [s_wave, s_speed, s_open],
            Layers = [new AnimatorLayer { States = states, Transitions = transitions }],
        };
        return animator;
    }

    /// <summary>Describes the animator's state as the next frame's steps would see it.</summary>
    static string See(Animator animator)
    {
        var state = animator.Current();
        return $"{state.Name} {state.NormalizedTime:0.##}{(animator.IsInTransition() ? " ..." : "")}";
    }

    /// <summary>A clip that holds one coordinate of a setting at this value.</summary>
    static AnimationClip Hold(string member, float x, float length = 1) =>
        new() { Loops = true, Length = length, Tracks = [new AnimationTrack("", member, KeyShape.Linear, [0], [new Vector4(x, 0, 0, 0)])] };

    /// <summary>The figure is out of sight for half a second, then in sight for a quarter.</summary>
    [Theory]
    [InlineData(AnimatorCulling.AlwaysAnimate, 5, 7.5f)]
    [InlineData(AnimatorCulling.CullUpdateTransforms, 0, 7.5f)]
    [InlineData(AnimatorCulling.CullCompletely, 0, 2.5f)]
    public void Culling_spares_a_figure_that_no_camera_sees(AnimatorCulling culling, float unseenX, float seenX)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Transform.LocalPosition = new Vector3(0, 0, 50);
        var animator = Play([new AnimatorState { Name = "walk", Clip = Walk(1, loops: false) }]);
        animator.Culling = culling;
        // The animator has no picture of its own; the sprite on the child is what the camera sees
        // or misses.
        new SceneObject("body", animator.Transform).Add<SpriteRenderer>().Sprite = new Sprite(new Texture(4, 4));
        // Walk covers 10 units in a second, so half a second is worth 5. If only the transforms
        // are culled, the time still runs and the later quarter leads to 7.5; if the animator is
        // culled completely, only the quarter in sight counts, 2.5.
        Frames(2, 0.25);
        Assert.Equal(unseenX, animator.Transform.LocalPosition.X, 0.01f);
        camera.Transform.LocalPosition = new Vector3(0, 0, -50);
        // A frame without time lets the camera find the figure first, so that the quarter second
        // after it counts in full.
        Frame(0);
        Frame(0.25);
        Assert.Equal(seenX, animator.Transform.LocalPosition.X, 0.01f);
    }

    /// <summary>
    /// The clips hold 0, 10 and -6 and last 4, 1 and 2 seconds. At (0, 2), halfway between the
    /// first two points, position and length are both the mean: 5 and 2.5 seconds, so a quarter
    /// second is 0.1 of the state. (0, 9) lies beyond the outermost point and gets that point's
    /// clip alone.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, 4)]
    [InlineData(0, 2, 5, 2.5f)]
    [InlineData(0, 9, 10, 1)]
    [InlineData(-3, 0, -6, 2)]
    public void A_blend_state_mixes_the_clips_around_its_point_at_one_normalised_time(float x, float y, float position, float length)
    {
        const string member = "Transform.LocalPosition";
        BlendPoint[] points = [new() { Clip = Hold(member, 0, 4) }, new() { Clip = Hold(member, 10), At = new(0, 4) },
            new() { Clip = Hold(member, -6, 2), At = new(-3, 0) }];
        var animator = new SceneObject("figure").Add<Animator>();
        animator.Controller = new AnimatorController
        {
            Parameters = [new() { Name = "x", Default = x }, new() { Name = "y", Default = y }],
            Layers = [new() { States = [new() { Name = "move", BlendX = "x", BlendY = "y", Blend = points }] }],
        };
        Frame(0.25);
        Assert.Equal(position, animator.Transform.LocalPosition.X, 0.001);
        Assert.Equal(length, animator.Current().Length, 0.001);
        Assert.Equal(0.25 / length, animator.Current().NormalizedTime, 0.001);
    }

    [Fact]
    public void Layers_mix_by_weight_and_unkeyed_settings_return_to_the_rest_pose()
    {
        var animator = new SceneObject("figure").Add<Animator>();
        var figure = animator.Transform;
        animator.Controller = new AnimatorController
        {
            RestPose = true,
            Parameters = [s_open],
            Layers =
            [
                new() { States = [new() { Name = "stand", Clip = Hold("Transform.LocalPosition", 2) },
                    new() { Name = "fall", Clip = Hold("Transform.LocalScale", 5) }] },
                new() { Weight = 0.5f, States = [new() { Name = "empty" },
                    new() { Name = "lean", Clip = Hold("Transform.LocalPosition", 10) }] },
            ],
        };
        (float, float) Next()
        {
            Frame(0.1);
            return (figure.LocalPosition.X, figure.LocalScale.X);
        }
        // Layer 1 has half the weight, so the position is 2 + (10 - 2) * 0.5 = 6.
        animator.Play("lean", 1);
        Assert.Equal((6, 1), Next());
        // Without a layer the call goes to the bottom one. Fall has no position key, so the rest
        // pose's 0 takes the place of 2, and half the way to 10 is 5.
        animator.Play("fall");
        Assert.Equal((5, 5), Next());
        animator.SetLayerWeight(1, 0);
        Assert.Equal((0, 5), Next());

        animator.SetFlag("open", true);
        // Restart puts back the pose, the flag, the layer's weight and its first state at once,
        // without waiting for a frame.
        animator.Restart();
        Assert.Equal((1f, false, 0.5f, "empty"),
            (figure.LocalScale.X, animator.GetFlag("open"), animator.GetLayerWeight(1), animator.Current(1).Name));
        Assert.Equal((2, 1), Next());
    }

    [Fact]
    public void A_state_change_shows_for_a_frame_and_time_runs_past_the_end()
    {
        var animator = Play([new() { Name = "idle", Clip = Walk(1, true) }, new() { Name = "wave", Clip = Walk(0.5f, false) }],
            Lead("idle", "wave", conditions: "wave"), Lead("wave", "idle", after: 1.5f, duration: 0.5f));
        var seen = new List<string> { See(animator) };
        void Next(int count)
        {
            for (var i = 0; i < count; i++)
            {
                Frame(0.25);
                seen.Add($"{See(animator)} at {animator.Transform.LocalPosition.X:0.##}");
            }
        }
        Next(1);
        animator.SetTrigger("wave");
        Next(7);
        // The frame that meets the trigger still reports idle, yet already shows wave's first
        // pose, 0. Wave doesn't loop and so stays at 10 while its time runs on. Halfway through
        // the fade, wave at 10 and idle at 2.5 weigh the same, which gives 6.25.
        Assert.Equal(
            ["idle 0", "idle 0.25 at 2.5", "idle 0.5 ... at 0", "wave 0.5 at 5", "wave 1 at 10", "wave 1.5 ... at 10", "wave 2 ... at 6.25",
                "idle 0.5 at 5", "idle 0.75 at 7.5"], seen);
        // Play counts as a change until the next frame, even one of no length, has taken it in. An
        // unknown name leaves the state as it is.
        animator.Play("wave", normalizedTime: 0.5f);
        Assert.Equal("wave 0.5 ...", See(animator));
        animator.Play("nothing");
        Frame(0);
        Assert.Equal("wave 0.5", See(animator));
    }

    [Fact]
    public void Events_come_once_each_however_long_the_frame()
    {
        var clip = Walk(0.1f, true, Say(0.1f, "end"), Say(0, "start"),
            new AnimationEvent { Time = 0.05f, Method = "Count", Argument = "1.5" });
        var animator = Play([new() { Name = "run", Clip = clip }]);
        var ear = animator.Get<Ear>()!;
        string Heard(double seconds)
        {
            ear.Heard.Clear();
            Frame(seconds);
            return string.Join(" ", ear.Heard);
        }
        Assert.Equal("start", Heard(0.02));
        Assert.Equal("", Heard(0.02));
        // The frame goes from 0.04 to 0.21 seconds and so passes 0.05, 0.1, 0.15 and 0.2. At the
        // seam of the loop the end comes before the start.
        Assert.Equal("3 end start 3 end start", Heard(0.17));
        clip.Loops = false;
        // The clip changes while it plays. At 0.21 its end is already behind, so the event there
        // isn't made up for; it comes when Play starts the state again.
        clip.Events = [Say(clip.Length, "over")];
        Assert.Equal("", Heard(0.1));           // long after the event
        animator.Play("run");
        Assert.Equal("over", Heard(0.3));
        Assert.Equal("", Heard(0.3));
    }

    /// <summary>
    /// NaN and infinity may raise nothing at all. At 1e30 the loop would pass its event more often
    /// than could ever be called, so the events of one frame need a limit.
    /// </summary>
    [Theory]
    [InlineData(float.NaN, 0)]
    [InlineData(float.PositiveInfinity, 0)]
    [InlineData(1e30f, 1000)]
    public void A_speed_without_sense_does_not_raise_events_for_ever(float speed, int most)
    {
        var animator = Play([new() { Name = "run", Clip = Walk(0.1f, true, Say(0.05f, "step")) }]);
        animator.Speed = speed;
        Frame();
        Assert.InRange(animator.Get<Ear>()!.Heard.Count, 0, most);
        Assert.True(float.IsFinite(animator.Transform.LocalPosition.X));
    }

    [Fact]
    public void An_event_may_change_what_plays()
    {
        // Jump comes at 0.05, with a later event and two more rounds of the loop still ahead in a
        // frame of 0.3 seconds.
        var animator =
            Play([new() { Name = "a", Clip = Walk(0.1f, true, new AnimationEvent { Time = 0.05f, Method = "Jump" }, Say(0.06f, "never")) },
                new() { Name = "b" }]);
        animator.SceneObject.Add<Jumper>();
        Frame(0.3);
        Assert.Equal("b", animator.Current().Name);
        animator.Play("a");
        animator.Get<Jumper>()!.Destroys = true;
        Frame(0.3);
        // The variable still holds a reference; the engine's own == reports the destroyed
        // component as null, which Assert.Null wouldn't see.
        Assert.True(animator == null);
    }

    sealed class Jumper : Behaviour
    {
        public bool Destroys;

        void Jump()
        {
            if (Destroys) SceneObject.DestroyNow();
            else Get<Animator>()!.Play("b");
        }
    }

    /// <summary>Clips are downloaded, so one must not be able to overflow the stack.</summary>
    [Theory]
    [InlineData("Advance", 1)]
    [InlineData("Again", 32)]
    public void An_event_that_leads_back_to_itself_comes_to_an_end(string method, int calls)
    {
        if (method == "Again") Expect("wait for one another");
        var animator = Play([new()
        {
            Name = "a", Clip = Walk(1, true, Say(0.1f, "once"), new AnimationEvent { Time = 0.1f, Method = method, Argument = "1" }),
        }]);
        animator.SceneObject.Add<Repeater>();
        Frame(0.2);
        // The frame passes 0.1 one time. What Advance asks for from inside the event isn't added,
        // so the time stays at 0.2 of a clip one second long.
        Assert.Equal(["once"], animator.Get<Ear>()!.Heard);
        Assert.Equal(0.2, animator.Current().NormalizedTime, 3);
        if (method == "Again") Assert.Equal(calls, animator.Get<Repeater>()!.Calls);
    }

    /// <summary>
    /// Sends the message to its own object from within the handler. Nothing here ends the
    /// recursion; the engine has to stop it, after 32 calls.
    /// </summary>
    sealed class Repeater : Behaviour
    {
        public int Calls;

        void Again()
        {
            Calls++;
            SceneObject.Send(nameof(Again));
        }
    }

    [Fact]
    public void Activation_starts_anew_switching_off_keeps_the_place()
    {
        var animator = Play([new() { Name = "a", Clip = Walk(1, false) }, new() { Name = "b" }], Lead("a", "b", conditions: "open"));
        Frame(0.25);
        animator.Enabled = false;
        Frame(0.25);
        animator.Enabled = true;
        Frame(0.25);
        Assert.Equal("a 0.5", See(animator));
        animator.SetFlag("open", true);
        Frame(0.25);
        Frame(0.25);
        // State b has no clip, and its time is left open here: 0.25 passes as well as 0.
        Assert.Equal("b 0", See(animator).Replace("0.25", "0"));
        animator.Enabled = false;
        animator.SceneObject.Active = false;
        // Reactivating the object takes the animator back to its first state. The flag must be
        // false again too, or the transition to b would already show as dots.
        animator.SceneObject.Active = true;
        animator.Enabled = true;
        Frame(0.25);
        Assert.Equal("a 0.25", See(animator));
    }

    [Theory]
    [InlineData("open", false, 1, false)]
    [InlineData("open", true, 1, true)]
    [InlineData("!open", false, 1, true)]
    [InlineData("speed > 0.5", false, 1, true)]
    [InlineData("speed > 0.5", false, 0.5f, false)]
    [InlineData("speed < -1", false, -1.5f, true)]
    [InlineData("speed = 2", false, 2, true)]
    [InlineData("speed != 2", false, 2, false)]
    public void Transitions_follow_their_conditions(string condition, bool open, float speed, bool follows)
    {
        // With an empty From the condition also holds while b plays, so b could lead to itself
        // again and again; the last check rules that out.
        var animator = Play([new() { Name = "a" }, new() { Name = "b" }], Lead("", "b", conditions: condition));
        animator.SetFlag("open", open);
        animator.SetFloat("speed", speed);
        // One frame starts the transition and the next one arrives in b.
        Frame();
        Frame();
        Assert.Equal(follows ? "b" : "a", animator.Current().Name);
        Assert.Equal(speed, animator.GetFloat("speed"));
        Frame();
        Assert.False(animator.IsInTransition());        // state b doesn't keep re-entering itself
    }

    [Fact]
    public void States_have_a_speed_and_blend_what_they_move()
    {
        // From 350 to 10 degrees the short way leads through 0, over 20 degrees. The track for
        // "gone" finds no object and must not disturb the others.
        var turn = new AnimationClip
        {
            Tracks =
            [
                new AnimationTrack("arm", "Transform.LocalRotation", KeyShape.Linear, [0, 1], [Turned(350), Turned(10)]),
                new AnimationTrack("arm", "Ear.Enabled", KeyShape.Steps, [0, 0.5f], [Vector4.Zero, Vector4.One]),
                new AnimationTrack("gone", "Transform.LocalScale", KeyShape.Linear, [0], [Vector4.One]),
            ],
        };
        var arm = new SceneObject("arm");
        var animator = Play([new() { Name = "turn", Clip = turn, SpeedParameter = "speed" }]);
        arm.Transform.SetParent(animator.Transform);
        var ear = arm.Add<Ear>();
        animator.SceneObject.Active = false;
        animator.SceneObject.Active = true;             // reactivation binds the arm
        // Comes after the reactivation, which would set the parameter back to its default of 1. At
        // half speed the clip's one second takes two.
        animator.SetFloat("speed", 0.5f);
        Assert.Equal(2, animator.Current().Length);
        Frame(0.3);
        Assert.False(ear.Enabled);
        Frame(0.3);
        Frame(0.3);
        // 0.9 seconds at half speed are 0.45 of the clip: 350 + 20 * 0.45 = 359. The step at 0.5
        // is reached in the next frame, at 0.6.
        Assert.Equal(359, arm.Transform.LocalEuler.Y, 0.1f);
        Frame(0.3);
        Assert.True(ear.Enabled);

        static Vector4 Turned(float degrees) => Maths.FromEuler(new Vector3(0, degrees, 0)).AsVector4();
    }

    [Fact]
    public void A_transition_to_nowhere_is_refused()
    {
        var error = Assert.Throws<FormatException>(() => Play([new() { Name = "a" }], Lead("a", "b")));
        Assert.Equal("The transition from 'a' to 'b': there is no state 'b', only a", error.Message);
    }

    [Fact]
    public void Makes_no_garbage()
    {
        var animator = Play([new() { Name = "a", Clip = Walk(0.3f, true, Say(9, "never")) },
            new() { Name = "b", Clip = Walk(0.2f, true), SpeedParameter = "speed" }],
            Lead("a", "b", 1, 0.1f, "speed > 0"), Lead("b", "a", 2, 0.1f));
        // The first hundred frames get over with what is allocated once, on first use. The count
        // is for this thread alone, so tests that run beside it don't matter.
        Frames(100);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
