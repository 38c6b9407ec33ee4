using Engine.Objects;

namespace Engine.Tweens;

/// <summary>
/// A handle to a running tween. Calls on a default handle, or after the tween has ended, do nothing. Main thread only. A new tween first
/// steps in the next tween pass, so it can be configured until then, and reads its start value after the delay. It keeps running while its
/// object is inactive, and ends when its target is destroyed.
/// </summary>
public readonly record struct Tween
{
    readonly RunningTween? _tween;
    readonly int _version;

    internal Tween(RunningTween tween)
    {
        _tween = tween;
        _version = tween.Version;
    }

    internal RunningTween? Running => _tween?.Version == _version ? _tween : null;

    public bool IsActive => Running != null;

    /// <summary>Moves a float, long, vector, rotation or colour from what `get` returns to the end value. It has no target.</summary>
    public static Tween To<T>(Func<T> get, Action<T> set, T end, float duration) =>
        ValueTween<(Func<T> Get, Action<T> Set), T>
            .Start((get, set), static v => v.Get(), static (v, x) => v.Set(x), default!, end, duration);

    /// <summary>Feeds the setter with values on the way from `start` to `end`. It has no target.</summary>
    public static Tween Feed<T>(T start, T end, float duration, Action<T> set) =>
        ValueTween<ValueTuple<Action<T>>, T>.Start(new(set), null, static (v, x) => v.Item1(x), start, end, duration);

    /// <summary>
    /// Tweens a value of the target. For helper methods: with non-capturing lambdas, starting the tween allocates nothing.
    /// </summary>
    public static Tween Of<TTarget, T>(TTarget target, Func<TTarget, T> get, Action<TTarget, T> set, T end,
        float duration) where TTarget : class =>
        ValueTween<TTarget, T>.Start(target, get, set, default!, end, duration);

    /// <summary>Like Of, but the tween has no target, so KillAllOf spares it. It still ends when the owner is destroyed.</summary>
    public static Tween Free<TOwner, T>(TOwner owner, Func<TOwner, T> get, Action<TOwner, T> set, T end,
        float duration) where TOwner : EngineObject =>
        ValueTween<(TOwner Owner, Func<TOwner, T> Get, Action<TOwner, T> Set), T>
            .Start((owner, get, set), static v => v.Get(v.Owner), static (v, x) => v.Set(v.Owner, x), default!, end, duration)
            .SetOwner(owner);

    /// <summary>Calls in the next tween pass, unless the owner is destroyed before. HasCallsIn counts this from now on.</summary>
    public static void Call(Component owner, Action action) =>
        Feed(0f, 0f, 0, static _ => { }).SetOwner(owner).OnComplete(action).Running?.Settle();

    /// <summary>Ends the tween when this object is destroyed. Of its callbacks, only OnKill then runs.</summary>
    public Tween SetOwner(EngineObject owner)
    {
        if (Running is { } tween) tween.Settings.Owner = owner;
        return this;
    }

    /// <summary>Ends the tween on its end value, and runs its OnComplete callbacks.</summary>
    public void Complete() => Running?.Complete();

    /// <summary>
    /// Shows the tween as it is this many seconds after its start, and lets it go on from there. At or past its end it completes.
    /// </summary>
    public void JumpTo(float seconds) => Running?.SetClock(seconds);

    /// <summary>Ends the tween and leaves the value as it is. OnKill callbacks run, OnComplete callbacks don't.</summary>
    public void Kill() => Running?.End();

    /// <summary>Kills all tweens of this target, and returns whether there were any. Those of To and Feed have no target.</summary>
    public static bool KillAllOf(object target) => TweenRunner.EndAllOf(target);

    /// <summary>
    /// Completes the tweens of an object and of all below it, because a pool has it back. They show their end values now, and run their
    /// callbacks in the next frame, when the pool has done its work. Endless tweens show their start values and are killed. Tweens with
    /// SetPermanent go on. Returns whether there are callbacks to come.
    /// </summary>
    /// <param name="callsBack">False kills all of them, once they show their ends.</param>
    public static bool CompleteAllIn(Transform item, bool callsBack = true) => TweenRunner.CompleteAllIn(item, callsBack);

    /// <summary>Whether such callbacks, or those of Call, are still to come, so that nobody else may get the object yet.</summary>
    public static bool HasCallsIn(Transform item) => TweenRunner.HasCallsIn(item);

    /// <summary>Holds the tween at its present time, or lets it go on from there.</summary>
    public void SetPaused(bool isPaused) => Running?.Settings.IsPaused = isPaused;

    public Tween SetEase(Ease ease)
    {
        if (Running is { } tween) tween.Settings.Ease = ease;
        return this;
    }

    /// <summary>
    /// Eases with a curve, stretched from time 0 to its last key over the duration. Curve value 0 is the start and 1 the end value.
    /// </summary>
    public Tween SetEase(AnimationCurve curve)
    {
        if (Running is { } tween) tween.Settings.Curve = curve;
        return this;
    }

    public Tween SetDelay(float seconds)
    {
        if (Running is { } tween) tween.Settings.Delay = seconds;
        return this;
    }

    /// <summary>Makes the tween and its delay ignore the time scale, so that it also runs at scale 0.</summary>
    public Tween SetUnscaled()
    {
        if (Running is { } tween) tween.Settings.IsUnscaled = true;
        return this;
    }

    /// <summary>Makes the tween step after the late steps, so that it has the last word on its value.</summary>
    public Tween SetLate()
    {
        if (Running is { } tween) tween.Settings.IsLate = true;
        return this;
    }

    /// <summary>
    /// For a movement that belongs to the object itself, such as the turning of a mill's sails. It goes on when a pool uses the object for
    /// something else.
    /// </summary>
    public Tween SetPermanent()
    {
        if (Running is { } tween) tween.Settings.IsPermanent = true;
        return this;
    }

    /// <summary>Sets the loop count; -1 repeats for ever. With thereAndBack, every second loop runs backwards.</summary>
    public Tween SetLoops(int count, bool thereAndBack = false)
    {
        if (Running is not { } tween) return this;
        tween.Settings.Loops = count == 0 ? 1 : count;
        tween.Settings.ThereAndBack = thereAndBack;
        return this;
    }

    /// <summary>Adds a callback that runs after each step.</summary>
    public Tween OnUpdate(Action callback)
    {
        if (Running is { } tween) tween.Settings.Updated += callback;
        return this;
    }

    /// <summary>Adds a callback that runs after the last step. It doesn't run if the tween is killed.</summary>
    public Tween OnComplete(Action callback)
    {
        if (Running is { } tween) tween.Settings.Completed += callback;
        return this;
    }

    /// <summary>Adds a callback that runs when the tween ends for any reason, including after OnComplete.</summary>
    public Tween OnKill(Action callback)
    {
        if (Running is { } tween) tween.Settings.Killed += callback;
        return this;
    }
}
