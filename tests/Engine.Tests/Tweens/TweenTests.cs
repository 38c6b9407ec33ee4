/*
 * Checks tweens and sequences by stepping frames of chosen lengths and comparing values and a log
 * of callbacks. Count builds the usual tween, which moves _value to 10 and writes to _log; Log
 * joins the entries, so one comparison checks both which callbacks ran and in what order. A tween
 * advances when a frame runs, not when it is created, so tests make their tweens first and then
 * call Frame.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweens;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Testing;
using Xunit;

namespace Engine.Tests.Tweens;

public class TweenTests : Headless
{
    readonly List<string> _log = [];
    float _value;

    /// <summary>A linear tween to 10 over one second that logs its callbacks.</summary>
    Tween Count(string name = "") => Tween.To(() => _value, v => _value = v, 10f, 1).SetEase(Ease.Linear)
        .OnComplete(() => _log.Add(name + "complete")).OnKill(() => _log.Add(name + "killed"));

    string Log => string.Join(" ", _log);

    [Fact]
    public void Colours_alphas_and_rotations_are_half_way_at_half_time()
    {
        var tinted = new SceneObject("tinted").Add<SpriteRenderer>();
        var faded = new SceneObject("faded").Add<SpriteRenderer>();
        var image = RectTransform.Create("image").SceneObject.Add<Image>();
        Tween[] tweens =
            [tinted.TweenColor(Color.Black, 1), faded.TweenAlpha(0, 1), image.TweenColor(Color.Black, 1),
                faded.Transform.TweenLocalRotation(new Vector3(0, 0, 90), 1)];
        // Without linear easing, half the time would not mean half the way.
        foreach (var tween in tweens) tween.SetEase(Ease.Linear);
        image.CrossFade(0.9f, 1);
        image.CrossFade(0, 1);              // replaces the first
        Frames(2, 0.25);
        // Each part is scaled so that half way is 0.5; the rotation, for instance, is at 45 of 90
        // degrees.
        Assert.All([tinted.Color.R, faded.Color.A, image.Color.G, image.Alpha, faded.Transform.LocalEuler.Z / 90],
            part => Assert.Equal(0.5f, part, 0.001f));
    }

    [Fact]
    public void Starts_in_the_next_pass_after_its_delay_and_ends_exactly()
    {
        var tween = Count().SetDelay(0.5f).OnUpdate(() => _log.Add(_value.ToString("0.##")));
        Frame(0.25);
        // The value changes during the delay, and the tween must start from 2, so it reads its
        // start when the delay ends and not when it is created. A quarter of the way from 2 to 10
        // then gives 4.
        _value = 2;
        Frame(0.25);
        Frame(0.25);
        Frame(0.25);
        Assert.Equal("2 4 6", Log);
        Frame(0.3);
        // This frame runs past the end, at 1.1 of 1 second, and the value must still stop at
        // exactly 10.
        Frame(0.3);
        Assert.Equal("2 4 6 8.4 10 complete killed", Log);
        Assert.Equal(10, _value);
        Assert.False(tween.IsActive);
    }

    [Theory]
    [InlineData(2, false, 0.5, 5)]
    [InlineData(2, false, 1.25, 2.5)]
    [InlineData(2, false, 2, 10)]
    [InlineData(2, true, 1.25, 7.5)]
    [InlineData(2, true, 2, 0)]
    [InlineData(3, true, 3, 10)]
    [InlineData(-1, true, 999.25, 7.5)]
    public void Loops(int count, bool thereAndBack, double seconds, float value)
    {
        // The count is the number of runs in total, and a negative one repeats without end. There
        // and back, every second run goes backwards: at 999.25 seconds run 1000 is a quarter done,
        // which gives 7.5.
        Count().SetLoops(count, thereAndBack);
        while (seconds > 0)
        {
            Frame(Math.Min(seconds, 0.25));
            seconds -= 0.25;
        }
        Assert.Equal(value, _value, 0.001f);
        // Callbacks are due in the rows that reach the end of a finite count, and those are the
        // ones that expect 0 or 10.
        Assert.Equal(count > 0 && value is 0 or 10 ? "complete killed" : "", Log);
    }

    [Fact]
    public void Moves_every_type_and_follows_curves()
    {
        long number = 0;
        // No float or double can hold this end value, so equality shows that the last step sets
        // the end itself instead of a computed value.
        Tween.Feed(-7L, long.MaxValue, 0.1f, v => number = v);
        var color = Color.White;
        Tween.To(() => color, v => color = v, Color.Clear, 0.1f);
        // The curve's ten units of time are stretched over the 0.2 seconds. Its peak comes at 0.1
        // with the value 3, and its end brings the value back to 1.
        Tween.Feed(1f, 3f, 0.2f, v => _value = v).SetEase(new AnimationCurve(new CurveKey(0, 0), new CurveKey(5, 1), new CurveKey(10, 0)));
        var box = new SceneObject("box").Transform;
        box.TweenPosition(new Vector3(1, 2, 3), 0.1f);
        box.TweenScale(new Vector3(2), 0.1f);
        box.TweenRotation(new Vector3(0, 270, 0), 0.2f).SetEase(Ease.Linear);
        Frame(0.1);
        Assert.Equal(long.MaxValue, number);
        Assert.Equal(Color.Clear, color);
        Assert.Equal(3, _value, 0.001f);
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2)), (box.Position, box.LocalScale));
        // The rotation takes the short way, 90 degrees backwards from 0 to 270, so half way is
        // 315.
        Assert.Equal(315, box.Euler.Y, 0.01f);
        Frame(0.1);
        Assert.Equal(1, _value);
    }

    [Fact]
    public void A_kill_calls_only_killed_wherever_it_comes_from()
    {
        // The handles are declared before the tweens so that their callbacks can refer to them.
        Tween update = default, complete = default, killed = default, setter = default, getter = default;
        update = Count("a-").OnUpdate(() => update.Kill());
        killed = Count("b-").OnKill(() => killed.Kill());
        // With no duration, the first step both sets the value and would finish, but the kill
        // inside the setter must suppress the update callback.
        setter = Tween.Feed(0f, 1f, 0, _ => setter.Kill()).OnUpdate(() => _log.Add("no")).OnKill(() => _log.Add("c-killed"));
        getter = Tween.To(() =>
        {
            getter.Kill();
            return 0f;
        }, _ => _log.Add("no"), 1, 1).OnKill(() => _log.Add("g-killed"));
        Frames(2);
        // The callback kills the same tween again, which must neither recurse nor log twice.
        killed.Kill();
        Assert.Equal("a-killed c-killed g-killed b-killed", Log);
        _log.Clear();
        // Callbacks add up. A kill from the second runs the kill callback at once, yet the third
        // completion callback still follows.
        complete = Count("d-").OnComplete(() => complete.Kill()).OnComplete(() => _log.Add("after"));
        for (var i = 0; i < 4; i++) Frame(0.25);
        Assert.Equal("d-complete d-killed after", Log);
    }

    [Fact]
    public void Old_handles_miss_the_tween_that_took_their_place()
    {
        var box = new SceneObject("box").Transform;
        var old = box.TweenScale(Vector3.Zero, 1);
        old.Kill();
        // Lets the killed tween be dropped, so that the next one can take its place.
        Frame();
        var next = box.TweenScale(new Vector3(3), 0.1f);
        // If the old handle reached the new tween, the delay of 9 or the kill would keep the scale
        // from arriving at 3.
        old.SetDelay(9).Kill();
        Assert.True(next.IsActive);
        Frame(0.1);
        Assert.Equal(new Vector3(3), box.LocalScale);
        default(Tween).Kill();
    }

    [Fact]
    public void Belongs_to_its_target()
    {
        var box = new SceneObject("box").Transform;
        var other = new SceneObject("other").Transform;
        box.TweenScale(Vector3.Zero, 1).OnKill(() => _log.Add("scale"));
        var row = Sequence.Start().Append(box.TweenPosition(Vector3.One, 1).OnKill(() => _log.Add("position")));
        other.TweenScale(Vector3.Zero, 1).OnComplete(() => _log.Add("no")).OnKill(() => _log.Add("other"));
        var free = Count();
        // Tweens go on while their target is inactive, as the scale shows after the next frame.
        box.SceneObject.Active = false;
        Frame(0.25);
        Assert.True(box.LocalScale.X < 1);
        // Also reaches the tween inside the sequence, and losing that part ends the sequence as
        // well.
        Tween.KillAllOf(box);
        Assert.Equal("scale position", Log);
        other.SceneObject.DestroyNow();
        // A tween of a destroyed object ends in the next pass, with its kill callback but without
        // completing.
        Frame();
        Assert.Equal("scale position other", Log);
        Assert.True(free.IsActive);
        Assert.False(row.IsActive);
    }

    [Fact]
    public void An_error_ends_only_its_tween()
    {
        // The message names the target by its path in the tree. The second tween must still arrive
        // at 10.
        Expect("A tween of 'room/box' failed and ends: oh");
        var box = new SceneObject("box", new SceneObject("room").Transform).Transform;
        box.TweenScale(Vector3.Zero, 1).OnUpdate(() => throw new InvalidOperationException("oh"));
        Count();
        for (var i = 0; i < 4; i++) Frame(0.25);
        Assert.Equal(10, _value);
    }

    [Fact]
    public void A_sequence_runs_its_parts_in_turn()
    {
        // Append waits for what came before, while Join runs beside the latest part. The pair ends
        // with b after 0.1 + 1 seconds, and the last part takes another 0.5.
        Sequence Begin(string name) => Sequence.Start()
            .Append(() => _log.Add(name))
            .Append(Count("a-")).Join(Count("b-").SetDelay(0.1f))
            .Append(() => _log.Add("then"))
            .Append(Tween.Feed(0f, 1f, 0.5f, v => _value = v).SetEase(Ease.Linear));
        var row = Begin("one");
        for (var i = 0; i < 5; i++) Frame(0.25);
        Assert.Equal("one a-complete a-killed b-complete b-killed then", Log);
        // Five frames make 1.25 seconds, 0.15 more than the pair needs, and 0.15 of 0.5 is 0.3.
        Assert.Equal(0.3f, _value, 0.001f);         // the part of the frame after the delay counts
        Frame(0.3);
        Frame(0.3);
        Assert.Equal(1, _value);
        Assert.False(row.IsActive);

        _log.Clear();
        row = Begin("two");
        Frame(0.25);
        // Both running parts are killed along with the sequence, and the parts that follow don't
        // start in the nine frames after it.
        row.Kill();
        Frames(9, 0.25);
        Assert.Equal("two a-killed b-killed", Log);

        _log.Clear();
        row = Begin("three");
        Frame(0.25);
        Host.Stop();                                // stopping drops tweens without callbacks
        Assert.Equal(("three", false), (Log, row.IsActive));
    }

    [Fact]
    public void Makes_no_garbage()
    {
        var box = new SceneObject("box").Transform;
        void Round()
        {
            for (var i = 0; i < 50; i++) box.TweenPosition(new Vector3(i), 0.01f * i).SetEase(Ease.InOutBounce).SetLoops(2, true);
            for (var i = 0; i < 60; i++) Frame();
        }
        // The first round isn't measured, as it may allocate what later rounds reuse.
        Round();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Round();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
