/*
 * Checks when routines run, wait and end. The tests start iterators on a Runner, move the time
 * with Frame and Frames, and compare the words that the iterators put into the runner's log. A
 * routine runs at once up to its first real wait, so marks can appear before any frame. Whatever
 * ends a routine early, such as an error, a stop or a deactivated object, shows as a mark that is
 * missing or as a finally block that has run.
 */
using System.Collections;
using Engine.Frames;
using Engine.Objects;
using Engine.Routines;
using Testing;
using Xunit;

namespace Engine.Tests.Routines;

public sealed class RoutineTests : Headless
{
    /// <summary>
    /// Tick and Named are reached by their names, as strings, so renaming either breaks the tests
    /// that pass them. Last lets a test run code in the midst of destruction.
    /// </summary>
    sealed class Runner : Behaviour
    {
        public int Calls;
        public Action? Last;
        protected override void OnDestroy() => Last?.Invoke();
        void Tick() => Calls++;
        public IEnumerator Named(string text) { Log.Add(text); yield return null; Log.Add("never"); }
        public readonly List<string> Log = [];
    }

    readonly Runner _runner = new SceneObject("runner").Add<Runner>();
    List<string> Marks => _runner.Log;

    /// <summary>
    /// Clears the marks after comparing, so each call sees just what was added since the one
    /// before.
    /// </summary>
    void AssertMarks(string expected)
    {
        Assert.Equal(expected, string.Join(" ", Marks));
        Marks.Clear();
    }

    IEnumerator Outer()
    {
        Marks.Add("a");
        yield return Short();
        Marks.Add("c");
        yield return _runner.StartRoutine(Short());
        Marks.Add("e");
        yield return Long();
        Marks.Add("h");
    }

    IEnumerator Short()
    {
        Marks.Add("(short)");
        yield break;
    }

    IEnumerator Long()
    {
        Marks.Add("f");
        yield return null;
        Marks.Add("g");
    }

    /// <summary>
    /// Neither a nested iterator nor a handle that is already done costs a frame: everything up to
    /// the null in Long runs inside StartRoutine. When Long ends in the next frame, Outer goes on
    /// in that same frame, so "g h" come together.
    /// </summary>
    [Fact]
    public void Nested_routines_go_on_in_the_same_segment()
    {
        var routine = _runner.StartRoutine(Outer());
        AssertMarks("a (short) c (short) e f");
        Frame();
        AssertMarks("g h");
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void A_wait_counts_from_each_return_and_scaled_time_can_stand_still()
    {
        var wait = Wait.Seconds(1);
        IEnumerator Count()
        {
            while (true)
            {
                yield return wait;
                Marks.Add("tick");
            }
        }
        // Two seconds pass between making the wait and using it. If it counted from its creation,
        // the first tick would come too early.
        Frames(20, 0.1);
        _runner.StartRoutine(Count());
        Frames(9, 0.1);
        AssertMarks("");
        // Now 2.1 seconds have gone by since the start, enough for ticks after one and two
        // seconds. The spare 0.1 takes up rounding.
        Frames(12, 0.1);
        AssertMarks("tick tick");
        Clock.Scale = 0;
        Frames(30, 0.1);
        AssertMarks("");
    }

    [Fact]
    public void Each_kind_of_wait_ends_at_its_place_in_the_frame()
    {
        var open = false;
        IEnumerator All()
        {
            yield return Wait.EndOfFrame;
            Marks.Add($"end{Clock.Frame}");
            yield return Wait.EndOfFrame;
            Marks.Add($"end{Clock.Frame}");
            yield return Wait.RealSeconds(0.5);
            Marks.Add($"real{Clock.Frame}");
            yield return Wait.Until(() => open);
            Marks.Add($"open{Clock.Frame}");
        }
        Frame();
        Clock.Scale = 0;
        _runner.StartRoutine(All());
        Frames(2);
        AssertMarks("end2 end3");
        // The scale is 0, so only real time can end this wait. The frame after it is number 5, in
        // which the closed condition must hold the routine back.
        Frame(0.6);
        Frame();
        AssertMarks("real4");
        open = true;
        Frame();
        AssertMarks("open6");
    }

    /// <summary>
    /// Switching the component off and on leaves its routines alone; deactivating the object ends
    /// them. Close deactivates it from within its own step, so it still gets to "end sent" and ends
    /// at the null that follows. Activating the object again doesn't revive it.
    /// </summary>
    [Fact]
    public void Deactivation_ends_what_waits_and_the_running_segment_goes_on_to_its_next_wait()
    {
        IEnumerator Close()
        {
            yield return null;
            yield return Hide();
            Marks.Add("end sent");
            yield return null;
            Marks.Add("never");
        }
        IEnumerator Hide()
        {
            _runner.SceneObject.Active = false;
            Marks.Add("hidden");
            yield break;
        }
        _runner.StartRoutine(Long());
        var closing = _runner.StartRoutine(Close());
        Marks.Clear();
        _runner.Enabled = false;
        _runner.Enabled = true;
        Frame();
        AssertMarks("g hidden end sent");
        _runner.SceneObject.Active = true;
        Frames(3);
        AssertMarks("");
        Assert.True(closing.IsDone);
    }

    /// <summary>
    /// Waiting isn't resumed when Inner throws, so "never" is missing, yet its finally block runs
    /// because the iterator is disposed of. Long, started later on the same runner, still gets its
    /// step in that frame.
    /// </summary>
    [Fact]
    public void An_error_ends_the_routine_and_those_that_wait_for_it()
    {
        Expect("Routine Runner.Inner of 'runner' failed: oops");
        Expect("can't start: 'runner' is inactive");
        IEnumerator Inner()
        {
            yield return null;
            throw new InvalidOperationException("oops");
        }
        IEnumerator Waiting()
        {
            try
            {
                yield return _runner.StartRoutine(Inner());
                Marks.Add("never");
            }
            finally
            {
                Marks.Add("cleaned");
            }
        }
        var waiting = _runner.StartRoutine(Waiting());
        var other = _runner.StartRoutine(Long());
        Frame();
        AssertMarks("f cleaned g");
        Assert.True(waiting.IsDone && other.IsDone);
        _runner.SceneObject.Active = false;
        // On an inactive object the start is reported and gives a handle that is already done. No
        // "f" is logged, so the body hasn't run at all.
        Assert.True(_runner.StartRoutine(Long()).IsDone);
        AssertMarks("");
    }

    /// <summary>
    /// Each start of Waiting logs one "f" through Long. A "g" would show that Long had outlived the
    /// routine waiting for it.
    /// </summary>
    [Fact]
    public void Stopping_by_name_or_handle_stops_what_is_waited_for()
    {
        _runner.StartRoutine("Named", "one");
        _runner.StopRoutine("Named");
        IEnumerator Waiting()
        {
            yield return _runner.StartRoutine(Long());
        }
        _runner.StartRoutine(Waiting()).Stop();
        _runner.StartRoutine(Waiting());
        _runner.StopRoutine("Waiting");
        Frames(3);
        AssertMarks("one f f");
    }

    /// <summary>
    /// The routine started during destruction still runs to its first wait, which logs "one", but
    /// neither it nor the delayed call comes back in a later frame.
    /// </summary>
    [Fact]
    public void What_a_destroyed_component_starts_last_ends_with_it()
    {
        _runner.Last = () =>
        {
            _runner.CallLater("Tick", 0);
            _runner.StartRoutine("Named", "one");
        };
        _runner.DestroyNow();
        Frames(3);
        AssertMarks("one");
        Assert.Equal(0, _runner.Calls);
    }

    [Fact]
    public void Delayed_calls_repeat_while_inactive_until_cancelled()
    {
        _runner.CallLater("Tick", 0);
        Assert.Equal(0, _runner.Calls);
        Frame();
        Assert.Equal(1, _runner.Calls);
        // The first call comes after 1 second and then one every 0.5. In 2.1 seconds that makes
        // calls at 1, 1.5 and 2, and with the earlier one 4.
        _runner.CallLater("Tick", 1, 0.5f);
        _runner.SceneObject.Active = false;
        Frames(21, 0.1);
        Assert.Equal(4, _runner.Calls);
        _runner.CancelCalls("Tick");
        Frames(10, 0.1);
        Assert.Equal(4, _runner.Calls);
    }

    /// <summary>
    /// The condition deactivates the object whose routine is being checked, so its result true must
    /// no longer resume that routine. The other runner's routine has to get its step in the same
    /// frame all the same.
    /// </summary>
    [Fact]
    public void A_condition_may_end_the_routine_that_waits_for_it()
    {
        var hidden = new SceneObject("hidden").Add<Runner>();
        IEnumerator Waiting()
        {
            yield return Wait.Until(() =>
            {
                hidden.SceneObject.Active = false;
                return true;
            });
            Marks.Add("never");
        }
        var waiting = hidden.StartRoutine(Waiting());
        _runner.StartRoutine(Long());
        Marks.Clear();
        Frame();
        AssertMarks("g");
        Assert.True(waiting.IsDone);
    }

    /// <summary>
    /// Deactivation ends the routine, whose finally block activates the object while the
    /// deactivation is still under way. The later change must win, for the component as well as for
    /// the object.
    /// </summary>
    [Fact]
    public void A_component_stays_on_if_its_ending_routine_shows_the_object_again()
    {
        IEnumerator Hiding()
        {
            try
            {
                yield return null;
            }
            finally
            {
                _runner.SceneObject.Active = true;
            }
        }
        _runner.StartRoutine(Hiding());
        _runner.SceneObject.Active = false;
        Assert.True(_runner.SceneObject.Active && _runner.IsOn);
    }
}
