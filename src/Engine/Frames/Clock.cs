using System.Diagnostics;

namespace Engine.Frames;

/// <summary>All times are seconds since the start. Readable from any thread; all but RealTime stand still during a frame.</summary>
public static class Clock
{
    /// <summary>A frame that took longer counts as this much scaled time: after a long load a battle doesn't run a hundred steps at once.</summary>
    const double LongestDelta = 1.0 / 3;

    static double s_frameDelta, s_fixedTime, s_realStart;
    static double? s_manualTime;

    /// <summary>Scaled time.</summary>
    public static double Time { get; private set; }

    /// <summary>Scaled length of the frame; within a fixed step, the length of that step.</summary>
    public static double Delta { get; private set; }

    public static double UnscaledTime { get; private set; }
    public static double UnscaledDelta { get; private set; }

    /// <summary>Moves on within a frame. For measuring.</summary>
    public static double RealTime => s_manualTime ?? Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency - s_realStart;

    /// <summary>Scaled time when the scene was opened.</summary>
    public static double SceneStart { get; internal set; }

    /// <summary>1 in the first frame.</summary>
    public static long Frame { get; private set; }

    /// <summary>0 holds all scaled time; frames go on with a delta of 0.</summary>
    public static double Scale { get; set; } = 1;

    /// <summary>Length of a fixed step, above 0.</summary>
    public static double FixedDelta
    {
        get;
        set => field = value > 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), $"A fixed step can't last {value} seconds");
    }

    /// <summary>Whether RealTime moves only by Advance: headless runs and tests.</summary>
    public static bool IsManual => s_manualTime != null;

    /// <summary>Moves RealTime of a manual clock.</summary>
    public static void Advance(double seconds) =>
        s_manualTime = s_manualTime + seconds ?? throw new InvalidOperationException("Only a manual clock can be moved");

    /// <summary>From now on a manual clock runs by itself. For scenes that deal with other programs, such as a server.</summary>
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
        Time = Delta = UnscaledTime = UnscaledDelta = SceneStart = s_frameDelta = s_fixedTime = 0;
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
        Delta = s_frameDelta = Math.Min(UnscaledDelta, LongestDelta) * Scale;
        Time += Delta;
    }

    /// <summary>True as long as another fixed step is due in this frame; Delta is then the step's length, and the frame's again at the end.</summary>
    internal static bool NextFixedStep()
    {
        // Half a nanosecond of slack: sums of deltas end a hair below the step that they mean.
        var due = Scale > 0 && s_fixedTime + FixedDelta <= Time + 5e-10;
        if (due) s_fixedTime += FixedDelta;
        Delta = due ? FixedDelta : s_frameDelta;
        return due;
    }
}
