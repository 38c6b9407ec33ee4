namespace Engine.Desktop;

/// <summary>
/// Decides when pictures are shown, so that each stays for the same number of the screen's refreshes. It is told the time, in seconds.
/// </summary>
struct FramePace
{
    /// <summary>How much of a refresh a picture may lack. Many screens have 59.94 refreshes a second, and some drivers tell 59.</summary>
    const double Tolerance = 0.1;

    /// <summary>How long a refresh and a picture last, and when the last picture was shown.</summary>
    double _refresh, _picture, _shown;

    /// <summary>If the screen got the next picture before this time, it might show it a refresh too early.</summary>
    public readonly double Earliest => _shown + _picture - 0.75 * _refresh;

    /// <summary>Chooses the rate next above the wanted one that the screen can show evenly, or else the screen's own.</summary>
    /// <param name="screenRate">
    /// In hertz; 0 if unknown. One below the frame rate doesn't count, since some systems tell 1 or 32 for a screen that isn't real. If it
    /// is true, the screen makes the program wait.
    /// </param>
    /// <param name="frameRate">The wanted pictures a second, at least 1.</param>
    public void Suit(double screenRate, int frameRate)
    {
        var rate = Math.Max(screenRate, frameRate);
        _refresh = 1 / rate;
        _picture = (int)(rate / frameRate + Tolerance) * _refresh;
    }

    /// <summary>
    /// Notes that the screen has got a picture, and returns when the next frame begins. That is now if the screen has made the program wait
    /// for a refresh. Not every screen does, so the pace is limited here, too. The limit is slightly faster, so as not to hold up a screen.
    /// </summary>
    public double Show(double now) => _shown = Math.Max(now, _shown + _picture - 0.005 * _refresh);
}
