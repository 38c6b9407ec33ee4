using Client.Common;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

/// <summary>
/// What pools do with the tweens and composed motions of their objects. These go on in the pool, because the object may come out again as
/// it was. Only when it is handed out for something else do they end.
/// </summary>
static class PooledObject
{
    /// <summary>
    /// For an object that goes into a pool: its composed motions go on though it may be inactive there, as tweens do anyway.
    /// </summary>
    public static void KeepInMotion(Transform item)
    {
        foreach (var runner in new Each<MotionRunner>(item, Reach.All)) runner.GoOnHidden();
    }

    /// <summary>For an object that a pool hides by moving it away: ends what would move it back into sight.</summary>
    public static void KeepAway(Transform item)
    {
        Tween.CompleteAllIn(item, withChildren: false);
        foreach (var runner in new Each<MotionRunner>(item, Reach.Self)) runner.Detach();
    }

    /// <summary>
    /// For an object that will now serve for something else. It and its parts show the end of what moved them, and all callbacks still
    /// come.
    /// </summary>
    public static void PutToRest(Transform item)
    {
        Tween.CompleteAllIn(item);
        foreach (var runner in new Each<MotionRunner>(item, Reach.All)) runner.Detach();
    }
}
