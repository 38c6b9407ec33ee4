using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>
/// The base of both families of motions that scripts compose, ZVTweenExtend and cctween. A plan gives the timing, the family
/// the curve, and the class the effect. A motion without a plan is always done. Main thread only.
/// </summary>
abstract class MotionBase(MotionPlan? plan)
{
    SceneObject? m_target;

    /// <summary>The transform of the object on which the motion was started; null once that is destroyed.</summary>
    protected Transform? Target => m_target.OrNull()?.Transform;

    /// <summary>What IsDone says after Stop. Scripts know the few motions for which it is false.</summary>
    protected virtual bool IsDoneAfterStop => true;

    public float GetDuration() => plan?.Duration ?? 0;

    public bool IsDone() => plan?.IsDone ?? true;

    public void Start(SceneObject? target)
    {
        m_target = target;
        plan?.Start(target);
        if (Target is { } place) Begin(place);
    }

    /// <summary>It doesn't reach the children of a composite.</summary>
    public void Stop() => plan?.IsDone = IsDoneAfterStop;

    public void Update(float dt)
    {
        if (plan is not { IsDone: false }) return;
        plan.Update(dt);
        Apply(plan.Fraction >= 1 ? 1 : ComputeProgress(plan.Fraction));
    }

    /// <summary>Runs all that is left at once, but not for ever: a sequence that halts on a null motion never gets done.</summary>
    internal void Complete()
    {
        for (var i = 0; i < 1000 && !IsDone(); i++) Update(MotionPlan.AllTime);
    }

    /// <summary>The children of a composite. A single nil after the first means that there are no more.</summary>
    protected static MotionBase?[] Join(MotionBase? first, MotionBase?[]? others) =>
        others is null or [null] ? [first] : [first, .. others];

    /// <summary>The family's curve, for a share of the time from 0 to 1.</summary>
    protected abstract float ComputeProgress(float fraction);

    /// <summary>Records the values from which the motion starts.</summary>
    protected virtual void Begin(Transform target) { }

    /// <summary>Shows the effect. The progress ends on exactly 1, but some curves leave the range from 0 to 1 before that.</summary>
    protected virtual void Apply(float progress) { }
}
