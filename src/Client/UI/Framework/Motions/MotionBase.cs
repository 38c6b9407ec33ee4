using Engine.Frames;
using Engine.Objects;
using Engine.Tweens;

namespace Client.UI.Framework.Motions;

/// <summary>
/// The base of both families of motions that scripts compose, ZVTweenExtend and cctween. A plan gives the timing, the family
/// the curve, and the class the effect. A motion without a plan is always done. Main thread only.
/// </summary>
abstract class MotionBase(MotionPlan? plan)
{
    SceneObject? m_target;

    /// <summary>Updates the motion while no runner does.</summary>
    Tween _alone;

    /// <summary>The transform of the object on which the motion was started; null once that is destroyed.</summary>
    protected Transform? Target => m_target.OrNull()?.Transform;

    /// <summary>What IsDone says after Stop. Scripts know the few motions for which it is false.</summary>
    protected virtual bool IsDoneAfterStop => true;

    /// <summary>The object has a new user, so the motion only keeps time and calls back.</summary>
    protected bool IsDetached { get; private set; }

    internal bool GoesOnAlone => _alone.IsActive;

    public float GetDuration() => plan?.Duration ?? 0;

    public bool IsDone() => plan?.IsDone ?? true;

    public void Start(SceneObject? target)
    {
        _alone.Kill();
        m_target = target;
        IsDetached = target is null;
        plan?.Start(target);
        if (Target is { } place) Begin(place);
    }

    /// <summary>It doesn't reach the children of a composite.</summary>
    public void Stop()
    {
        _alone.Kill();
        plan?.IsDone = IsDoneAfterStop;
    }

    public void Update(float dt)
    {
        if (plan is not { IsDone: false }) return;
        plan.Update(dt);
        Apply(plan.Fraction >= 1 ? 1 : ComputeProgress(plan.Fraction));
    }

    /// <summary>Lets the motion go on without a runner until it is done, or its object is destroyed.</summary>
    internal void GoOnAlone()
    {
        if (GoesOnAlone) return;
        var item = m_target;
        _alone = Tween.Feed(0f, 0f, 1, _ =>
        {
            if (item != null) Update((float)Clock.Delta);
            if (item == null || IsDone()) _alone.Kill();
        }).SetLoops(-1);
    }

    /// <summary>Shows the motion's end at once and then leaves the object alone. All calls still come in their time.</summary>
    internal void Detach()
    {
        IsDetached = true;
        if (!IsDone()) Apply(1);
        plan?.Detach();
        m_target = null;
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
