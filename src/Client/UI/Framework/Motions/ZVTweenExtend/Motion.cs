using Client.UI.Framework.Motions;
using Engine.Tweens;

namespace ZVTweenExtend;

/// <summary>A timed action that scripts compose with others, and hand to Tween.Run. Composites ignore their own curve.</summary>
class Motion : MotionBase
{
    const float Overshoot = 1.70158f * 1.525f;

    public Motion() : base(null) { }

    protected Motion(MotionPlan plan) : base(plan) { }

    public SmoothType smoothType { get; set; }

    /// <summary>Returns the motion itself, for chaining.</summary>
    public Motion Smoothness(SmoothType type)
    {
        smoothType = type;
        return this;
    }

    protected sealed override float ComputeProgress(float fraction) => smoothType switch
    {
        SmoothType.Sin => Easing.Evaluate(Ease.InOutSine, fraction),
        SmoothType.Quart => Easing.Evaluate(Ease.InOutQuart, fraction),
        SmoothType.Quadratic => Easing.Evaluate(Ease.InOutQuad, fraction),
        SmoothType.Expo => Easing.Evaluate(Ease.InOutExpo, fraction),
        SmoothType.Back => fraction < 0.5f ? BackIn(2 * fraction) / 2 : 1 - BackIn(2 - 2 * fraction) / 2,
        _ => fraction,
    };

    static float BackIn(float t) => t * t * ((Overshoot + 1) * t - Overshoot);
}
