/*
 * Waits out its delay as a timed motion and then invokes the action, with an argument captured at
 * construction if one was given.
 */
namespace cctween;

/// <summary>Calls a function after a delay.</summary>
sealed class Callback(float delay, Action? action) : Motion(delay)
{
    public Callback(Action? action) : this(0, action) { }

    public Callback(Action<object?>? action, object? arg) : this(0, action, arg) { }

    public Callback(float delay, Action<object?>? action, object? arg) : this(delay, () => action?.Invoke(arg)) { }

    protected override bool IsDoneAfterStop => false;

    protected override void Apply(float progress)
    {
        // Holds the call back until the delay is over.
        if (IsDone()) action?.Invoke();
    }
}
