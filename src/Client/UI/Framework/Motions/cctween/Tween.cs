using Client.UI.Framework.Motions;
using Engine.Objects;

namespace cctween;

/// <summary>Runs the motions of cctween. An object runs one at a time; several at once need a Spawn.</summary>
sealed class Tween : MotionRunner
{
    /// <summary>Stops the object's running motion, and starts this one. The tag only serves IsRunning.</summary>
    public static void Run(SceneObject? go, Motion? motion, string? tag = null) => Run<Tween>(go, motion, tag);

    public static void Stop(SceneObject? go) => Stop<Tween>(go);

    public static bool IsRunning(SceneObject? go, string? tag = null) => IsRunning<Tween>(go, tag);
}
