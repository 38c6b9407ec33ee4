using Client.UI.Framework.Motions;
using Engine.Tweens;

namespace cctween;

/// <summary>A motion of the older family, whose members are made with constructors. Composites ignore their own curve.</summary>
class Motion : MotionBase
{
    public Motion() : base(null) { }

    protected Motion(MotionPlan plan) : base(plan) { }

    protected Motion(float duration) : base(new TimedPlan(duration)) { }

    public SmoothType smoothType { get; set; }

    /// <summary>Returns the motion itself, for chaining.</summary>
    public Motion Smoothness(SmoothType type)
    {
        smoothType = type;
        return this;
    }

    protected sealed override float ComputeProgress(float fraction) => Easing.Evaluate(smoothType switch
    {
        SmoothType.Sin => Ease.InOutSine,
        SmoothType.Quadratic => Ease.InOutQuad,
        SmoothType.Quarters => Ease.InOutQuart,
        SmoothType.Back => Ease.OutBack,
        _ => Ease.Linear,
    }, fraction);
}
