namespace Engine.Routines;

/// <summary>
/// What a routine yields in order to wait; `yield return null` waits for the next frame. A wait can be reused: its time counts from the
/// moment at which it is yielded.
/// </summary>
public abstract class Wait
{
    Wait() { }

    /// <summary>Waits until this frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new FrameEnd();

    /// <summary>Waits in scaled time, so a time scale of 0 pauses it.</summary>
    public static Wait Seconds(double seconds) => new Scaled(seconds);

    public static Wait RealSeconds(double seconds) => new Real(seconds);

    /// <summary>Waits until the condition is true. It is tested once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new Condition(condition);

    internal sealed class FrameEnd : Wait;

    internal sealed class Scaled(double length) : Wait
    {
        public readonly double Length = length;
    }

    internal sealed class Real(double length) : Wait
    {
        public readonly double Length = length;
    }

    internal sealed class Condition(Func<bool> test) : Wait
    {
        public readonly Func<bool> Test = test;
    }
}
