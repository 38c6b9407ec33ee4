using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>Runs a motion a number of times; below 1 means for ever.</summary>
sealed class RepeatPlan(MotionBase m_innerNode, int times) : MotionPlan(m_innerNode.GetDuration() * Count(times))
{
    readonly int m_times = Count(times);
    int m_count;

    static int Count(int times) => times < 1 ? int.MaxValue : times;

    public override void Start(SceneObject? target)
    {
        base.Start(target);
        m_count = 0;
        m_innerNode.Start(target);
    }

    public override void Update(float dt)
    {
        if (!UpdateChild(m_innerNode, dt) || !m_innerNode.IsDone()) return;
        var endsEarly = m_times == int.MaxValue && dt == AllTime;           // an endless one has no other end
        if (++m_count >= m_times || endsEarly) IsDone = true;
        else m_innerNode.Start(Target);
    }
}
