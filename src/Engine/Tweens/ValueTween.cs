namespace Engine.Tweens;

/// <summary>A pooled tween of one value. The getter and setter take the target as an argument, so they need no closure.</summary>
sealed class ValueTween<TTarget, T> : RunningTween
{
    static readonly Stack<ValueTween<TTarget, T>> s_free = new();

    TTarget _owner = default!;
    Func<TTarget, T>? _get;
    Action<TTarget, T> _set = null!;
    T _from = default!, _to = default!;

    /// <summary>Starts a tween. The start value comes from `get`, or from `from` if `get` is null.</summary>
    public static Tween Start(TTarget owner, Func<TTarget, T>? get, Action<TTarget, T> set, T from, T to, float duration)
    {
        if (!s_free.TryPop(out var tween)) tween = new ValueTween<TTarget, T>();
        tween._owner = owner;
        tween.Target = typeof(TTarget).IsValueType ? null : owner;
        tween._get = get;
        tween._set = set;
        tween._from = from;
        tween._to = to;
        tween.Settings.Duration = duration;
        TweenRunner.Add(tween);
        return new Tween(tween);
    }

    protected override void Begin()
    {
        if (_get != null) _from = _get(_owner);
    }

    protected override bool Show(double time)
    {
        var atEnd = time >= Length;
        var turns = atEnd ? Math.Max(Settings.Loops, 1) : time / Settings.Duration;
        var turn = atEnd ? turns - 1 : Math.Floor(turns);
        var t = (float)(turns - turn);
        if (Settings.ThereAndBack && turn % 2 == 1) t = 1 - t;
        t = Settings.Curve?.Evaluate(t * Settings.Curve.End) ?? Easing.Evaluate(Settings.Ease, t);
        var value = t switch
        {
            0 => _from,
            1 => _to,
            _ => Blend<T>.At(_from, _to, t),
        };
        _set(_owner, value);
        return atEnd;
    }

    public override void Recycle()
    {
        base.Recycle();
        _owner = default!;
        _get = null;
        _set = null!;
        _from = default!;
        _to = default!;
        s_free.Push(this);
    }
}
