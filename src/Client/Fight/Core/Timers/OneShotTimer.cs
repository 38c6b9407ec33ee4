namespace ZorvGame;

/// <summary>One timer of a <see cref="TimerRegistry{TSelf, TTimer, TTime}"/>. Its times are in the registry's unit.</summary>
abstract class OneShotTimer<TTime> where TTime : struct
{
    public TTime curTime;
    public TTime maxTime;
    public bool isPause;

    /// <summary>Null once the timer has fired.</summary>
    public Action? endEvent;
}
