using Engine.Frames;

namespace Client.Diagnostics.Overlays;

/// <summary>Measures frames per second in real time, as the average over an interval.</summary>
struct FrameRateMeter()
{
    double _since = Clock.RealTime;
    int _frames;

    public float Rate { get; private set; }

    /// <summary>Counts one frame. The interval is in seconds.</summary>
    public void Count(float interval)
    {
        _frames++;
        var passed = Clock.RealTime - _since;
        if (passed <= interval) return;
        Rate = (float)(_frames / passed);
        _frames = 0;
        _since = Clock.RealTime;
    }
}
