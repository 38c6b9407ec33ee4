using System.Collections;
using Engine.Frames;
using Engine.Routines;

namespace Engine.Objects;

/// <summary>
/// A component that can be switched off, takes steps and runs routines.
/// Override only the steps that are needed: nobody else is in their lists.
/// </summary>
public abstract class Behaviour : Component
{
    bool _enabled = true;
    bool _wasActive;            // its object, as OnActivity last heard

    /// <summary>Its own switch; see also IsOn.</summary>
    [Setting]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (IsAwake && !IsDestroyed) Refresh();         // waking has its own order
        }
    }

    /// <summary>Enabled, on an active object, and told so.</summary>
    public bool IsOn { get; private set; }

    /// <summary>Orders the steps: the earlier awake, the earlier stepped.</summary>
    internal long WakeNumber { get; private set; }

    /// <summary>Whether its first step had its turn; frame, late and fixed steps wait for that.</summary>
    internal bool HasStarted { get; set; }

    /// <summary>Routines of this component that still run.</summary>
    internal int RoutineCount { get; set; }

    internal sealed override void Refresh()
    {
        var active = SceneObject.ActiveInHierarchy;
        if (active && !IsAwake)
        {
            WakeNumber = StepLists.NextWakeNumber();
            WakeUp();
            if (IsDestroyed) return;            // by its own callback
            active = SceneObject.ActiveInHierarchy;
        }
        if (!active && RoutineCount > 0) RoutineRunner.EndAll(this);
        if (_wasActive != active) OnActivity(_wasActive = active);
        SwitchOn(active && _enabled);
    }

    void SwitchOn(bool on)
    {
        if (IsOn == on) return;
        IsOn = on;
        if (on) StepLists.Add(this);
        else StepLists.Remove(this);
        try
        {
            if (on) OnEnable();
            else OnDisable();
        }
        catch (Exception e)
        {
            LogFailure(on ? "OnEnable" : "OnDisable", e);
        }
    }

    private protected override void Release()
    {
        if (RoutineCount > 0) RoutineRunner.EndAll(this);
        SwitchOn(false);
        base.Release();
        if (RoutineCount > 0) RoutineRunner.EndAll(this);       // the last callbacks started them
        DelayedCalls.Cancel(this);
    }

    /// <summary>The object became active or inactive; unlike OnEnable, this doesn't ask the component's own switch.</summary>
    private protected virtual void OnActivity(bool active) { }

    protected virtual void OnEnable() { }

    protected virtual void OnDisable() { }

    /// <summary>Once, before the first Step.</summary>
    protected internal virtual void FirstStep() { }

    /// <summary>Every frame.</summary>
    protected internal virtual void Step() { }

    /// <summary>Every frame between routines and late steps, from the frame on in which it was added: for what moves by itself.</summary>
    internal virtual void Animate() { }

    /// <summary>Every frame, after all steps, routines and animators.</summary>
    protected internal virtual void LateStep() { }

    /// <summary>Every fixed step of scaled time: none or several in a frame.</summary>
    protected internal virtual void FixedStep() { }

    /// <summary>The window was minimised (true) or is back (false). Frames go on undrawn in between.</summary>
    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnFocus(bool focused) { }

    /// <summary>The program ends: nothing may be created on first use from here on.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>Runs the routine up to its first wait before the call returns. It ends when the object is deactivated or destroyed.</summary>
    public Routine StartRoutine(IEnumerator steps) => RoutineRunner.Start(this, steps, steps.GetType().Name);

    /// <summary>Starts the method of this name, which returns a routine.</summary>
    public Routine StartRoutine(string method, object? argument = null) =>
        NamedMethods.Invoke(this, method, argument) is IEnumerator steps
            ? RoutineRunner.Start(this, steps, method)
            : throw new ArgumentException($"'{SceneObject.Path}': {GetType().Name}.{method} isn't a routine", nameof(method));

    public void StopRoutine(Routine routine) => routine.Stop();

    /// <summary>Stops all that were started under this method name.</summary>
    public void StopRoutine(string method) => RoutineRunner.StopAll(this, method);

    public void StopRoutines() => RoutineRunner.StopAll(this);

    /// <summary>
    /// Calls the method after some seconds of scaled time, at the earliest in the next frame; with an interval, again and again.
    /// Goes on while the object is inactive: only CancelCalls and its destruction end it.
    /// </summary>
    public void CallLater(string method, float delay, float interval = 0) => DelayedCalls.Add(this, method, delay, interval);

    /// <summary>Cancels the calls of this method, or all.</summary>
    public void CancelCalls(string? method = null) => DelayedCalls.Cancel(this, method);
}
