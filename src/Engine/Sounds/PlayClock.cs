using Engine.Frames;

namespace Engine.Sounds;

/// <summary>The position in a sound or a film, in seconds. It follows real time, whatever the time scale and the sound device do.</summary>
sealed class PlayClock
{
    double _time;                   // the position at the last change of this clock
    double _since;                  // the real time of that change

    public double Time
    {
        get => IsRunning ? _time + (Clock.RealTime - _since) * Speed : _time;
        set
        {
            _time = value;
            _since = Clock.RealTime;
        }
    }

    public bool IsRunning
    {
        get;
        set
        {
            StorePosition();
            field = value;
        }
    }

    public double Speed
    {
        get;
        set
        {
            StorePosition();
            field = value;
        }
    } = 1;

    /// <summary>Stores the position that the clock has reached, so that what changes next counts only from now on.</summary>
    void StorePosition()
    {
        var reached = Time;
        Time = reached;
    }
}
