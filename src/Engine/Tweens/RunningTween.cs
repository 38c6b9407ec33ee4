using Engine.Objects;

namespace Engine.Tweens;

/// <summary>The state behind a Tween handle: its time, settings and callbacks. It returns to a pool when the tween ends.</summary>
abstract class RunningTween
{
    double _elapsed;
    bool _hasBegun, _isCompleting, _hasLetGo;

    /// <summary>Incremented when the tween ends, which invalidates existing handles.</summary>
    public int Version { get; private set; }

    public bool IsOver { get; private set; }

    /// <summary>The object that Tween.KillAllOf matches. The tween ends when this object is destroyed.</summary>
    protected object? Target { get; set; }

    /// <summary>The tween also ends when this object is destroyed, but Tween.KillAllOf doesn't match it.</summary>
    public EngineObject? Owner { get; set; }

    public float Delay { get; set; }

    /// <summary>The length of one loop, in seconds.</summary>
    protected float Duration { get; set; }

    /// <summary>The number of loops; -1 repeats for ever.</summary>
    public int Loops { get; set; } = 1;

    /// <summary>Every second loop runs backwards.</summary>
    public bool ThereAndBack { get; set; }

    public bool IsUnscaled { get; set; }
    public bool IsLate { get; set; }

    /// <summary>See Tween.SetLasting.</summary>
    public bool IsLasting { get; set; }

    public bool IsPaused { get; set; }

    public Ease Ease { get; set; }
    public AnimationCurve? Curve { get; set; }

    public Action? Updated { get; set; }
    public Action? Completed { get; set; }
    public Action? Killed { get; set; }

    /// <summary>The total length of all loops in seconds, without the delay.</summary>
    public double Length
    {
        get
        {
            if (Duration <= 0 || float.IsNaN(Duration)) return 0;
            return Loops < 0 ? double.PositiveInfinity : (double)Duration * Loops;
        }
    }

    public void Step(double delta) => JumpTo(IsPaused ? _elapsed : _elapsed + delta);

    public void JumpTo(double time)
    {
        _elapsed = time;
        MoveTo(_elapsed + 1e-6);        // tolerance: summed deltas can fall just short through rounding
    }

    /// <summary>Moves the tween to this many seconds after its start.</summary>
    public void MoveTo(double time)
    {
        if (Target is EngineObject { IsDestroyed: true } || Owner is { IsDestroyed: true })
        {
            End();
            return;
        }
        if (time < Delay) return;
        try
        {
            if (!_hasBegun) Begin();
            _hasBegun = true;
            var atEnd = _hasLetGo || Show(time - Delay);
            if (!IsOver) Updated?.Invoke();
            if (!atEnd) return;
            _isCompleting = true;
            if (!IsOver) Completed?.Invoke();
        }
        catch (Exception e)
        {
            LogFailure(e);
        }
        End();
    }

    /// <summary>Jumps to the end, with all callbacks. An endless tween has no end, and is only stopped.</summary>
    public void Complete()
    {
        var wasCompleting = _isCompleting;          // a callback of this tween may be the caller
        _isCompleting = true;
        if (!wasCompleting && double.IsFinite(Length)) MoveTo(double.MaxValue);
        End();
    }

    protected abstract void Begin();

    /// <summary>Applies the state at this many seconds after the delay. Returns true if the end is reached.</summary>
    protected abstract bool Show(double time);

    /// <summary>Ends the tween and leaves the value as it is.</summary>
    public void End()
    {
        if (IsOver) return;
        IsOver = true;
        Version++;
        OnEnd();
        try
        {
            Killed?.Invoke();
        }
        catch (Exception e)
        {
            LogFailure(e);
        }
    }

    protected virtual void OnEnd() { }

    /// <summary>Ends the tween if it is one of this target. Returns whether it did.</summary>
    public virtual bool EndIfOf(object target)
    {
        if (IsOver || !ReferenceEquals(Target, target)) return false;
        End();
        return true;
    }

    /// <summary>See Tween.LetGoOf.</summary>
    public void LetGoOf(Transform item, bool withParts)
    {
        if (IsOver || IsLasting || _isCompleting || _hasLetGo) return;
        if (withParts ? !IsAt(item) : !ReferenceEquals(Target, item)) return;
        var isEndless = double.IsInfinity(Length);
        if (!ReferenceEquals(Target, item))
        {
            if (!_hasBegun) Begin();
            Show(isEndless ? 0 : Length);
        }
        _hasBegun = true;
        _hasLetGo = true;
        Delay = 0;
        if (isEndless) End();
    }

    /// <summary>Whether it tweens something on this object or below it.</summary>
    bool IsAt(Transform item) => (Target as Component ?? Owner) switch
    {
        null or { IsDestroyed: true } => false,
        Component part => part.Transform.IsBelow(item),
        SceneObject whole => whole.Transform.IsBelow(item),
        _ => false,
    };

    /// <summary>Resets all state for reuse.</summary>
    public virtual void Recycle()
    {
        Version++;
        Target = null;
        Owner = null;
        Curve = null;
        Updated = null;
        Completed = null;
        Killed = null;
        Duration = 0;
        Delay = 0;
        _elapsed = 0;
        Loops = 1;
        Ease = Ease.Default;
        _hasBegun = false;
        _isCompleting = false;
        _hasLetGo = false;
        IsOver = false;
        ThereAndBack = false;
        IsUnscaled = false;
        IsLate = false;
        IsLasting = false;
        IsPaused = false;
    }

    void LogFailure(Exception error)
    {
        var name = Target switch
        {
            Component component => $"'{component.PathForLog}'",
            null => "a value",
            _ => Target.ToString(),
        };
        Log.Error("tween", $"A tween of {name} failed and ends", error);
    }
}
