namespace Engine.Tweens;

/// <summary>
/// The handle of a running tween. Once that is over, the handle does nothing more; so does an empty one. Main thread only.
/// A new tween takes its first step in the next pass: until then settings can be added. It reads its start value there, after the delay.
/// It goes on while its object is inactive, and ends when its target is destroyed.
/// </summary>
public readonly record struct Tween
{
    readonly RunningTween? _tween;
    readonly int _version;

    internal Tween(RunningTween tween) => (_tween, _version) = (tween, tween.Version);

    internal RunningTween? Running => _tween?.Version == _version ? _tween : null;

    public bool IsActive => Running != null;

    /// <summary>Moves a float, long, vector, rotation or colour from what `get` returns to the end value. It has no target.</summary>
    public static Tween To<T>(Func<T> get, Action<T> set, T end, float duration) =>
        ValueTween<(Func<T> Get, Action<T> Set), T>.Start((get, set), static v => v.Get(), static (v, x) => v.Set(x), default!, end, duration);

    /// <summary>Feeds the setter with values on the way from `start` to `end`. It has no target.</summary>
    public static Tween Feed<T>(T start, T end, float duration, Action<T> set) =>
        ValueTween<ValueTuple<Action<T>>, T>.Start(new(set), null, static (v, x) => v.Item1(x), start, end, duration);

    /// <summary>For shortcuts: moves a value of this target through functions that capture nothing, so that starting it makes no garbage.</summary>
    public static Tween Of<TTarget, T>(TTarget target, Func<TTarget, T> get, Action<TTarget, T> set, T end, float duration) where TTarget : class =>
        ValueTween<TTarget, T>.Start(target, get, set, default!, end, duration);

    /// <summary>Ends it where it stands; only "killed" is called.</summary>
    public void Kill() => Running?.End();

    /// <summary>Kills all that were made for this target. Those made from a getter and a setter have none.</summary>
    public static void KillAllOf(object target) => TweenRunner.EndAllOf(target);

    public Tween SetEase(Ease ease)
    {
        if (Running is { } tween) tween.Ease = ease;
        return this;
    }

    /// <summary>The curve from time 0 to its last key, stretched over the whole duration; its 0 is the start value and its 1 the end value.</summary>
    public Tween SetEase(AnimationCurve curve)
    {
        if (Running is { } tween) tween.Curve = curve;
        return this;
    }

    public Tween SetDelay(float seconds)
    {
        if (Running is { } tween) tween.Delay = seconds;
        return this;
    }

    /// <summary>Makes the tween and its delay ignore the time scale, so that it also runs at scale 0.</summary>
    public Tween SetUnscaled()
    {
        if (Running is { } tween) tween.IsUnscaled = true;
        return this;
    }

    /// <summary>-1 repeats for ever. Each loop starts anew, or every second one leads back.</summary>
    public Tween SetLoops(int count, bool thereAndBack = false)
    {
        if (Running is not { } tween) return this;
        tween.Loops = count == 0 ? 1 : count;
        tween.ThereAndBack = thereAndBack;
        return this;
    }

    /// <summary>After each step.</summary>
    public Tween OnUpdate(Action callback)
    {
        if (Running is { } tween) tween.Updated += callback;
        return this;
    }

    /// <summary>After the last step, unless it was killed before.</summary>
    public Tween OnComplete(Action callback)
    {
        if (Running is { } tween) tween.Completed += callback;
        return this;
    }

    /// <summary>When it is over for whatever reason, also after "complete".</summary>
    public Tween OnKill(Action callback)
    {
        if (Running is { } tween) tween.Killed += callback;
        return this;
    }
}
