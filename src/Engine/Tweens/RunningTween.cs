using Engine.Objects;

namespace Engine.Tweens;

/// <summary>The state behind a Tween handle. It returns to a pool when the tween ends.</summary>
abstract class RunningTween
{
    /// <summary>A tween passes these in order, but may skip some.</summary>
    enum Course
    {
        /// <summary>It hasn't read its start value yet.</summary>
        Waiting,

        Running,

        /// <summary>It leaves its value alone from now on, and completes with the next step.</summary>
        Settled,

        /// <summary>Its last callbacks run, one of which may complete it again.</summary>
        Completing,

        Over,
    }

    public TweenSettings Settings = new();

    Course _course;
    double _elapsed;

    /// <summary>Incremented when the tween ends, which invalidates existing handles.</summary>
    public int Version { get; private set; }

    public bool IsOver => _course == Course.Over;

    /// <summary>The object that Tween.KillAllOf matches. The tween ends when this object is destroyed.</summary>
    protected object? Target { get; set; }

    /// <summary>The total length of all loops in seconds, without the delay.</summary>
    public double Length
    {
        get
        {
            if (Settings.Duration <= 0 || float.IsNaN(Settings.Duration)) return 0;
            return Settings.Loops < 0 ? double.PositiveInfinity : (double)Settings.Duration * Settings.Loops;
        }
    }

    /// <summary>Moves the tween's own clock on, unless it is paused.</summary>
    public void Step(double delta) => SetClock(Settings.IsPaused ? _elapsed : _elapsed + delta);

    /// <summary>Sets the tween's own clock to this many seconds after its start.</summary>
    public void SetClock(double time)
    {
        _elapsed = time;
        PlayTo(_elapsed + 1e-6);        // tolerance: summed deltas can fall just short through rounding
    }

    /// <summary>Shows the tween at this time, whether its own clock or its sequence tells it, and calls what is due.</summary>
    /// <param name="completes">True for a jump to the end, during which nothing may complete the tween again.</param>
    public void PlayTo(double time, bool completes = false)
    {
        if (Target is EngineObject { IsDestroyed: true } || Settings.Owner is { IsDestroyed: true })
        {
            End();
            return;
        }
        if (time < Settings.Delay) return;
        try
        {
            BeginOnce();
            if (IsOver) return;             // the getter has killed it
            var isSettled = _course == Course.Settled;
            if (completes) _course = Course.Completing;
            var atEnd = isSettled || Show(time - Settings.Delay);
            if (!IsOver) Settings.Updated?.Invoke();
            if (!atEnd || IsOver) return;
            _course = Course.Completing;
            Settings.Completed?.Invoke();
        }
        catch (Exception e)
        {
            LogFailure(e);
        }
        End();
    }

    void BeginOnce()
    {
        if (_course != Course.Waiting) return;
        _course = Course.Running;
        Begin();
    }

    /// <summary>Jumps to the end, with all callbacks. An endless tween has no end, and is only stopped.</summary>
    public void Complete()
    {
        if (_course < Course.Completing && double.IsFinite(Length)) PlayTo(double.MaxValue, completes: true);
        End();
    }

    /// <summary>Reads the start value.</summary>
    protected abstract void Begin();

    /// <summary>Applies the state at this many seconds after the delay. Returns true if the end is reached.</summary>
    protected abstract bool Show(double time);

    /// <summary>Ends the tween and leaves the value as it is.</summary>
    public void End()
    {
        if (IsOver) return;
        _course = Course.Over;
        Version++;
        OnEnd();
        try
        {
            Settings.Killed?.Invoke();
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

    /// <summary>See Tween.CompleteAllIn.</summary>
    public bool CompleteIfIn(Transform item, bool callsBack)
    {
        if (_course > Course.Running || Settings.IsPermanent || !IsIn(item)) return false;
        var isEndless = double.IsInfinity(Length);
        BeginOnce();
        Show(isEndless ? 0 : Length);
        if (IsOver) return false;           // the setter has killed it
        Settle();
        if (isEndless || !callsBack) End();
        return HasCallsIn(item);
    }

    /// <summary>Leaves nothing but the last callbacks to the next step.</summary>
    public void Settle()
    {
        _course = Course.Settled;
        Settings.Delay = 0;
    }

    /// <summary>See Tween.HasCallsIn.</summary>
    public bool HasCallsIn(Transform item) => _course is Course.Settled or Course.Completing
        && (Settings.Updated ?? Settings.Completed ?? Settings.Killed) != null && IsIn(item);

    /// <summary>Whether it tweens something on this object or below it.</summary>
    bool IsIn(Transform item) => (Target as Component ?? Settings.Owner) switch
    {
        null or { IsDestroyed: true } => false,
        Component part => part.Transform.IsBelow(item),
        SceneObject whole => whole.Transform.IsBelow(item),
        _ => false,
    };

    /// <summary>Makes it like new, for reuse.</summary>
    public virtual void Recycle()
    {
        Version++;
        Target = null;
        Settings = new();
        _course = Course.Waiting;
        _elapsed = 0;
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
