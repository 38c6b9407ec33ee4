using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>Takes a fixed time. Its very first update counts as time 0, so that a long frame before it skips nothing.</summary>
sealed class TimedPlan(float duration) : MotionPlan(duration)
{
    float m_elapsed;
    bool m_isFirstTick = true;

    public override void Start(SceneObject? target)
    {
        base.Start(target);
        m_elapsed = 0;
    }

    public override void Update(float dt)
    {
        if (!m_isFirstTick) m_elapsed += dt;
        m_isFirstTick = false;
        Fraction = Math.Clamp(m_elapsed / float.MaxNumber(Duration, float.Epsilon), 0, 1);          // NaN counts as no time
        IsDone = Fraction >= 1;
    }
}
