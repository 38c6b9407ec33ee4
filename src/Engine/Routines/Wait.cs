namespace Engine.Routines;

/// <summary>
/// What a routine returns to wait; `yield return null` waits for the next frame.
/// A wait can be kept and returned again and again: it counts from the moment at which the routine returns it.
/// </summary>
public abstract class Wait
{
    Wait() { }

    /// <summary>After this frame has been drawn.</summary>
    public static readonly Wait EndOfFrame = new FrameEnd();

    /// <summary>Scaled time: a time scale of 0 holds it.</summary>
    public static Wait Seconds(double seconds) => new Scaled(seconds);

    public static Wait RealSeconds(double seconds) => new Real(seconds);

    /// <summary>Asks once a frame.</summary>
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
