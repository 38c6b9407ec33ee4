using Engine.Frames;

namespace Engine.Sounds;

/// <summary>The position in a sound or a film, in seconds. It follows real time, whatever the time scale and the sound device do.</summary>
sealed class PlayClock
{
    double _time, _since;           // the position, and the real time at which it held

    public double Time
    {
        get => IsRunning ? _time + (Clock.RealTime - _since) * Speed : _time;
        set => (_time, _since) = (value, Clock.RealTime);
    }

    public bool IsRunning
    {
        get;
        set => (Time, field) = (Time, value);
    }

    public double Speed
    {
        get;
        set => (Time, field) = (Time, value);
    } = 1;
}
