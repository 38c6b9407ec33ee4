using Engine.Objects;

namespace Engine.Tweens;

/// <summary>What stands behind a handle: time, settings and callbacks of one tween. Goes back to a pool once it is over.</summary>
abstract class RunningTween
{
    double _elapsed;
    bool _hasBegun;

    /// <summary>Changes at the end, so that old handles lose it.</summary>
    public int Version { get; private set; }

    public bool IsOver { get; private set; }

    /// <summary>What KillAll knows it by. When it is destroyed, the tween ends.</summary>
    protected object? Target { get; set; }

    public float Delay { get; set; }

    /// <summary>Of one loop.</summary>
    protected float Duration { get; set; }

    /// <summary>-1: for ever.</summary>
    public int Loops { get; set; } = 1;

    /// <summary>Every second loop runs backwards.</summary>
    public bool ThereAndBack { get; set; }

    public bool IsUnscaled { get; set; }

    public Ease Ease { get; set; }
    public AnimationCurve? Curve { get; set; }

    public Action? Updated { get; set; }
    public Action? Completed { get; set; }
    public Action? Killed { get; set; }

    /// <summary>Seconds from the end of the delay to the end.</summary>
    public double Length => Duration <= 0 ? 0 : Loops < 0 ? double.PositiveInfinity : (double)Duration * Loops;

    public void Step(double delta)
    {
        _elapsed += delta;
        MoveTo(_elapsed + 1e-6);        // sums of deltas end a hair below the time that they mean
    }

    /// <summary>To this many seconds after the start.</summary>
    public void MoveTo(double time)
    {
        if (Target is EngineObject { IsDestroyed: true })
        {
            End();
            return;
        }
        if (time < Delay) return;
        try
        {
            if (!_hasBegun) Begin();
            _hasBegun = true;
            var atEnd = Show(time - Delay);
            if (!IsOver) Updated?.Invoke();
            if (!atEnd) return;
            if (!IsOver) Completed?.Invoke();
        }
        catch (Exception e)
        {
            LogFailure(e);
        }
        End();
    }

    protected abstract void Begin();

    /// <summary>Shows the state this many seconds after the delay. True at the end.</summary>
    protected abstract bool Show(double time);

    /// <summary>Ends it where it stands.</summary>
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

    public virtual void EndIfOf(object target)
    {
        if (ReferenceEquals(Target, target)) End();
    }

    /// <summary>Forgets everything, and makes it ready for its next use.</summary>
    public virtual void Recycle()
    {
        Version++;
        Target = null;
        Curve = null;
        Updated = Completed = Killed = null;
        _elapsed = Delay = Duration = 0;
        Loops = 1;
        Ease = Ease.Default;
        _hasBegun = IsOver = ThereAndBack = IsUnscaled = false;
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
