using Client.UI.Framework.Motions;

namespace ZVTweenExtend;

/// <summary>Calls a function after a delay. From a script, a number before the function is the delay, never the argument.</summary>
sealed class CallFunc : Motion
{
    readonly Action? m_callback;

    CallFunc(float delay, Action? callback) : base(new TimedPlan(delay)) => m_callback = callback;

    protected override bool IsDoneAfterStop => false;

    public static CallFunc create(Action? action) => new(0, action);

    public static CallFunc create(float d, Action? action) => new(d, action);

    public static CallFunc create(object? arg, Action<object?>? action) => create(0, arg, action);

    public static CallFunc create(float d, object? arg, Action<object?>? action) => new(d, () => action?.Invoke(arg));

    protected override void Apply(float progress)
    {
        if (IsDone()) m_callback?.Invoke();
    }
}
