using System.Numerics;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

/// <summary>A tween that a template carries. It starts over each time the component is enabled, and ends when it is disabled.</summary>
abstract class ZVTweener : Behaviour
{
    public enum Style { Once, Loop }

    /// <summary>A straight line from 0 to 1.</summary>
    public static readonly AnimationCurve DefaultAnimationCurve = new(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1, 0));

    [Setting] public Style style;
    [Setting] public AnimationCurve animationCurve = DefaultAnimationCurve;
    [Setting] public Vector3 startValue, endValue;

    /// <summary>The length of one pass, in seconds.</summary>
    [Setting] public float duration;

    Tween tween;

    protected abstract void Setter(Vector3 value);

    protected override void OnEnable()
    {
        Setter(startValue);

        // It starts from the setting, not from the transform, which would give an angle of -10 back as 350.
        tween = Tween.Of(this, static t => t.startValue, static (t, value) => t.Setter(value), endValue, duration)
            .SetEase(animationCurve).SetLoops(style == Style.Loop ? -1 : 1).SetPermanent();
    }

    protected override void OnDisable() => tween.Kill();
}
