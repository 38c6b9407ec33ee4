using Client.Common;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

/// <summary>
/// What a pool or a list owes for an object that it takes back: its motions end, and nobody else gets it before their last calls have come.
/// </summary>
static class PooledObject
{
    /// <summary>
    /// Ends all that moves the object or anything below it. What this still has to call is called in the next frame, and what such calls
    /// set in motion ends in the same way.
    /// </summary>
    public static void EndMotions(Transform item) => EndMotions(item, rounds: 10);

    /// <summary>False until the calls of the ended motions have come.</summary>
    public static bool MayBeHandedOut(Transform item) => !Tween.HasCallsIn(item);

    /// <param name="rounds">How often calls may set it in motion again. Some would do so for ever.</param>
    static void EndMotions(Transform item, int rounds)
    {
        var callsBack = rounds > 0;
        var hasCalls = false;
        foreach (var runner in new Each<MotionRunner>(item, Reach.All)) hasCalls |= runner.EndSoon(item, callsBack);
        foreach (var flight in new Each<ZVCurveMove>(item, Reach.All)) hasCalls |= flight.EndSoon(callsBack);
        foreach (var label in new Each<ZVTweenLabel>(item, Reach.All)) label.EndRoll();
        hasCalls |= Tween.CompleteAllIn(item, callsBack);
        if (hasCalls) EndAgain(item, rounds - 1);
    }

    /// <summary>Comes after the other calls, since tweens run in the order in which they were started.</summary>
    static void EndAgain(Transform item, int rounds) => Tween.Call(item, () => EndMotions(item, rounds));
}
