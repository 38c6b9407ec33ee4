using System.Collections;
using Engine.Frames;
using Engine.Routines;

namespace Engine.Objects;

/// <summary>
/// A component that can be disabled, receives per-frame callbacks (steps) and runs routines. Override only the steps you need:
/// a class is not called for the others.
/// </summary>
public abstract class Behaviour : Component
{
    bool _enabled = true;
    bool _isSuspended;
    bool _wasActive;            // the value last passed to OnActivity

    /// <summary>The component's own enabled flag. IsOn also takes the object's state into account.</summary>
    [Setting]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _isSuspended = false;
            if (_enabled == value) return;
            _enabled = value;
            if (IsAwake && !IsDestroyed) Refresh();         // before Awake, waking up calls OnEnable
        }
    }

    /// <summary>
    /// Disables the component until this is set to false, as a hidden window does. One that is disabled anyway stays so, and whoever sets
    /// Enabled meanwhile has the last word.
    /// </summary>
    public bool Suspended
    {
        get => _isSuspended;
        set
        {
            if (value ? !_enabled : !_isSuspended) return;
            Enabled = !value;
            _isSuspended = value;
        }
    }

    /// <summary>True between OnEnable and OnDisable: the component is enabled and its object is active.</summary>
    public bool IsOn { get; private set; }

    /// <summary>While this is false, Step is not called and costs nothing. For components that are many and mostly idle.</summary>
    protected internal bool NeedsStep
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsOn) StepLists.RefreshFrameStep(this);
        }
    } = true;

    /// <summary>The sort key for steps: components that woke earlier are stepped earlier.</summary>
    internal long WakeNumber { get; private set; }

    /// <summary>Whether the time for FirstStep has passed. Step, LateStep and FixedStep don't run before that.</summary>
    internal bool HasStarted { get; set; }

    /// <summary>Its place among those that wait for their first step, while it is one of them. StepLists maintains it.</summary>
    internal int BeginnerIndex { get; set; }

    /// <summary>This component's running routines, oldest first; null until it starts one.</summary>
    internal LinkedList<Routine>? Routines { get; set; }

    /// <summary>Whether CallLater was ever called; without that there is nothing to cancel.</summary>
    internal bool UsesDelayedCalls { get; set; }

    internal sealed override void Refresh()
    {
        var active = SceneObject.ActiveInHierarchy;
        if (active && !IsAwake)
        {
            WakeUp();
            if (IsDestroyed) return;            // destroyed by its own Awake
            active = SceneObject.ActiveInHierarchy;
        }
        if (!active)
        {
            RoutineRunner.EndAll(this);
            if (IsDestroyed || SceneObject.ActiveInHierarchy) return;       // a routine's finally block did that, and has refreshed it
        }
        if (_wasActive != active)
        {
            _wasActive = active;
            OnActivity(active);
        }
        SwitchOn(active && _enabled && !IsBeingDestroyed);
    }

    private protected override void WakeUp()
    {
        WakeNumber = StepLists.NextWakeNumber();
        base.WakeUp();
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
        RoutineRunner.EndAll(this);
        SwitchOn(false);
        base.Release();
        RoutineRunner.EndAll(this);         // routines started by the final callbacks
        DelayedCalls.Cancel(this);
    }

    /// <summary>
    /// Called when the object becomes active or inactive. Unlike OnEnable, it is called even while the component is disabled.
    /// </summary>
    private protected virtual void OnActivity(bool active) { }

    protected virtual void OnEnable() { }

    protected virtual void OnDisable() { }

    /// <summary>Called once, before the first Step.</summary>
    protected internal virtual void FirstStep() { }

    /// <summary>Called every frame.</summary>
    protected internal virtual void Step() { }

    /// <summary>
    /// Called every frame between routines and LateStep, starting in the frame the component was added. For animators and particles.
    /// </summary>
    internal virtual void Animate() { }

    /// <summary>Called every frame, after all steps, routines and animators.</summary>
    protected internal virtual void LateStep() { }

    /// <summary>Called at fixed intervals of scaled time: zero or more times a frame.</summary>
    protected internal virtual void FixedStep() { }

    /// <summary>Called every frame after the late steps, to draw with the immediate GUI (the class Gui).</summary>
    protected internal virtual void OnGui() { }

    /// <summary>Called when the window is minimised (true) or restored (false). In between, frames run but are not drawn.</summary>
    protected internal virtual void OnPause(bool paused) { }

    protected internal virtual void OnFocus(bool focused) { }

    /// <summary>Called when the program quits. Lazily created objects must no longer be created from here on.</summary>
    protected internal virtual void OnQuit() { }

    /// <summary>
    /// Runs the routine up to its first wait before the call returns. It ends when the object is deactivated or destroyed.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps) => RoutineRunner.Start(this, steps, steps.GetType().Name);

    /// <summary>Starts the method of this name, which returns a routine.</summary>
    public Routine StartRoutine(string method, object? argument = null) =>
        NamedMethods.Invoke(this, method, argument) is IEnumerator steps
            ? RoutineRunner.Start(this, steps, method)
            : throw new ArgumentException($"'{SceneObject.Path}': {GetType().Name}.{method} isn't a routine", nameof(method));

    public void StopRoutine(Routine routine) => routine.Stop();

    /// <summary>Stops all of this component's routines that were started with this method name.</summary>
    public void StopRoutine(string method) => RoutineRunner.StopAll(this, method);

    public void StopRoutines() => RoutineRunner.StopAll(this);

    /// <summary>
    /// Calls the method after a delay in scaled seconds, in the next frame at the earliest, and repeats it if there is an interval. The
    /// calls continue while the object is inactive; only CancelCalls or destroying the component ends them.
    /// </summary>
    public void CallLater(string method, float delay, float interval = 0) => DelayedCalls.Add(this, method, delay, interval);

    /// <summary>Cancels the delayed calls of this method, or of all methods if it is null.</summary>
    public void CancelCalls(string? method = null) => DelayedCalls.Cancel(this, method);
}
