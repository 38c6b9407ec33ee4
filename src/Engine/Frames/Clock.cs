using System.Diagnostics;

namespace Engine.Frames;

/// <summary>
/// The engine's time, in seconds since start. Readable from any thread. All values but RealTime are constant during a frame.
/// </summary>
public static class Clock
{
    /// <summary>The cap on one frame's delta time, so that a battle doesn't run a hundred fixed steps at once after a long load.</summary>
    const double LongestDelta = 1.0 / 3;

    static double s_frameDelta, s_fixedTime, s_realStart;
    static double? s_manualTime;

    /// <summary>Scaled time.</summary>
    public static double Time { get; private set; }

    /// <summary>The frame's scaled delta time. Inside a fixed step, it is that step's length.</summary>
    public static double Delta { get; private set; }

    public static double UnscaledTime { get; private set; }
    public static double UnscaledDelta { get; private set; }

    /// <summary>Real time, which keeps advancing within a frame. Use it for measuring.</summary>
    public static double RealTime => s_manualTime ?? Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency - s_realStart;

    /// <summary>Scaled time when the scene was opened.</summary>
    public static double SceneStart { get; internal set; }

    /// <summary>The frame number, starting at 1.</summary>
    public static long Frame { get; private set; }

    /// <summary>The time scale, kept within 0 and 100. 0 pauses scaled time: frames continue with a Delta of 0.</summary>
    public static double Scale { get; set => field = value > 0 ? Math.Min(value, 100) : 0; } = 1;

    /// <summary>Length of a fixed step, above 0.</summary>
    public static double FixedDelta
    {
        get;
        set => field = value > 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), $"A fixed step can't last {value} seconds");
    }

    /// <summary>Whether RealTime advances only through Advance, as in headless runs and tests.</summary>
    public static bool IsManual => s_manualTime != null;

    /// <summary>Moves RealTime of a manual clock.</summary>
    public static void Advance(double seconds) =>
        s_manualTime = s_manualTime + seconds ?? throw new InvalidOperationException("Only a manual clock can be moved");

    /// <summary>Switches a manual clock to real time. For scenes that talk to other programs, such as a server.</summary>
    public static void FollowRealTime()
    {
        if (s_manualTime is not { } now) return;
        s_realStart = Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency - now;
        s_manualTime = null;
    }

    internal static void Reset(bool manual)
    {
        s_manualTime = manual ? 0 : null;
        s_realStart = Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;
        s_fixedTime = 0;
        s_frameDelta = 0;
        SceneStart = 0;
        UnscaledDelta = 0;
        UnscaledTime = 0;
        Delta = 0;
        Time = 0;
        Frame = 0;
        Scale = 1;
        FixedDelta = 0.02;
    }

    internal static void BeginFrame()
    {
        var now = RealTime;
        Frame++;
        UnscaledDelta = now - UnscaledTime;
        UnscaledTime = now;
        s_frameDelta = Math.Min(UnscaledDelta, LongestDelta) * Scale;
        Delta = s_frameDelta;
        Time += Delta;
    }

    /// <summary>
    /// Returns true while another fixed step is due in this frame. Delta is then the step's length; afterwards it is the frame's again.
    /// </summary>
    internal static bool NextFixedStep()
    {
        // Allow half a nanosecond of tolerance, because summed deltas can fall just short through rounding.
        var due = Scale > 0 && s_fixedTime + FixedDelta <= Time + 5e-10;
        if (due) s_fixedTime += FixedDelta;
        Delta = due ? FixedDelta : s_frameDelta;
        return due;
    }
}
