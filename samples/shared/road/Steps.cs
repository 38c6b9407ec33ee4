using System.Collections;
using System.Diagnostics;
using System.Numerics;
using Engine;
using Engine.Devices;
using Engine.Frames;
using Engine.Inputs;
using Engine.Objects;

namespace Samples;

/// <summary>The smallest steps of the road: waiting, checking and pressing. Run them with a <see cref="Journey"/>.</summary>
static class Steps
{
    // A wait fails only when both have passed: a headless clock outruns the worker threads, and a busy machine slows the frames.
    const double GameSeconds = 300, MachineSeconds = 30;

    const double RetryPause = 2;

    static Transform? s_lastPressed;
    static double s_retryAt = double.MaxValue;

    /// <summary>
    /// Whether the server misbehaves on request. Every wait then does as a player would: it closes error
    /// boxes, and after a notice presses again.
    /// </summary>
    public static bool MeetsFaults { get; set; }

    /// <summary>
    /// Seconds before each press. Windows ease in meanwhile, and a person who watches can follow. The game ignores a quicker second press
    /// at the same place.
    /// </summary>
    static double Hesitation => Host.Window is NoWindow ? 0.7 : 0.9;

    public static void Check(bool holds, string claim)
    {
        if (!holds) throw new RoadException(claim);
    }

    public static IEnumerator Pause(double seconds)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end;) yield return null;
    }

    /// <summary>Waits until the claim holds, and meanwhile repeats the given steps, if any.</summary>
    public static IEnumerator Until(Func<bool> holds, string claim, Func<IEnumerator?>? meanwhile = null)
    {
        var limit = Clock.RealTime + GameSeconds;
        var start = Stopwatch.GetTimestamp();
        while (!holds())
        {
            Check(Clock.RealTime < limit || Stopwatch.GetElapsedTime(start).TotalSeconds < MachineSeconds, claim);
            yield return meanwhile?.Invoke() ?? (MeetsFaults ? TryAgain() : null);
        }
    }

    /// <summary>Waits until a window's control can be pressed, and clicks it.</summary>
    public static IEnumerator Press(string window, string path) => Press(() => Sight.Part(window, path), $"{window}/{path}");

    public static IEnumerator Press(Func<Transform?> find, string name)
    {
        do
        {
            yield return Until(() => Sight.CanPress(find()), $"{name} can be pressed");
            yield return Pause(Hesitation);
        }
        while (!Sight.CanPress(find()));
        yield return Tap(Sight.PointOf(find()!));
    }

    /// <summary>
    /// The press that follows a failure: on the error box, or some time after the notice once more on
    /// the last control. Null if none is due.
    /// </summary>
    static IEnumerator? TryAgain()
    {
        if (Sight.CanPress(Road.ErrorButton)) return TryPress(Road.ErrorButton!);
        if (Sight.Part("Notice") != null) s_retryAt = Math.Min(s_retryAt, Clock.RealTime + RetryPause);
        if (Clock.RealTime < s_retryAt) return null;
        s_retryAt = double.MaxValue;
        return Sight.Showing(s_lastPressed) is { } control && Sight.At(Sight.PointOf(control)) == control ? TryPress(control) : null;
    }

    /// <summary>Clicks the control, unless it has gone after the usual hesitation.</summary>
    public static IEnumerator TryPress(Transform control)
    {
        yield return Pause(Hesitation);
        if (Sight.Showing(control) != null) yield return Tap(Sight.PointOf(control));
    }

    public static IEnumerator Tap(Vector2 point)
    {
        s_lastPressed = Sight.At(point);
        s_retryAt = double.MaxValue;
        return Drag(point, Vector2.Zero);
    }

    /// <summary>Drags with the left button, and lets the game answer.</summary>
    public static IEnumerator Drag(Vector2 from, Vector2 way)
    {
        Input.Post(InputEvent.Mouse(InputKind.Move, from.X, from.Y));
        yield return Hand.Drag(from, way);
        yield return null;
        yield return null;
    }

    /// <summary>Presses or releases a key, unless it is in that state.</summary>
    public static void Hold(Key key, bool isHeld)
    {
        if (isHeld != Input.KeyHeld(key)) Input.Post(InputEvent.Keys(isHeld ? InputKind.KeyDown : InputKind.KeyUp, key));
    }
}
