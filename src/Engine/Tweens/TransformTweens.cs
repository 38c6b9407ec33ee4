using System.Numerics;
using Engine.Objects;

namespace Engine.Tweens;

public static class TransformTweens
{
    public static Tween TweenPosition(this Transform target, Vector3 end, float duration) =>
        Tween.Of(target, static t => t.Position, static (t, v) => t.Position = v, end, duration);

    public static Tween TweenLocalPosition(this Transform target, Vector3 end, float duration) =>
        Tween.Of(target, static t => t.LocalPosition, static (t, v) => t.LocalPosition = v, end, duration);

    /// <summary>Moves from the current position through these world points. The ease applies to the whole length of the path.</summary>
    /// <param name="resolution">The number of straight pieces that stand for each curved segment.</param>
    public static Tween TweenAlong(this Transform target, ReadOnlySpan<Vector3> points, float duration, PathKind kind = PathKind.Linear,
        int resolution = 10)
    {
        var copy = points.ToArray();
        TweenPath path = null!;
        return Tween.Of(target, Begin, (t, share) => t.Position = path.At(share), 1f, duration);

        float Begin(Transform t)
        {
            path = new TweenPath(t.Position, copy, kind, resolution);
            return 0;
        }
    }

    /// <summary>Rotates to these world Euler angles along the shortest path.</summary>
    public static Tween TweenRotation(this Transform target, Vector3 euler, float duration) =>
        Tween.Of(target, static t => t.Rotation, static (t, v) => t.Rotation = v, Maths.FromEuler(euler), duration);

    /// <summary>Rotates to these local Euler angles along the shortest path.</summary>
    public static Tween TweenLocalRotation(this Transform target, Vector3 euler, float duration) =>
        Tween.Of(target, static t => t.LocalRotation, static (t, v) => t.LocalRotation = v, Maths.FromEuler(euler), duration);

    /// <summary>Moves each local Euler angle to its end value, so that the object can turn by 360° and more.</summary>
    public static Tween TweenEulerAngles(this Transform target, Vector3 euler, float duration) =>
        Tween.Of(target, static t => t.LocalEuler, static (t, v) => t.LocalEuler = v, euler, duration);

    public static Tween TweenScale(this Transform target, Vector3 end, float duration) =>
        Tween.Of(target, static t => t.LocalScale, static (t, v) => t.LocalScale = v, end, duration);
}
