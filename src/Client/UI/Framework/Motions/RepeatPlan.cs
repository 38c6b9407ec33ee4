namespace Client.UI.Framework.Motions;

/// <summary>Runs a motion a number of times; below 1 means for ever.</summary>
sealed class RepeatPlan(MotionBase m_innerNode, int times) : MotionPlan(m_innerNode.GetDuration() * Count(times))
{
    readonly int m_times = Count(times);
    int m_count;

    static int Count(int times) => times < 1 ? int.MaxValue : times;

    public override void Start(MotionTarget target)
    {
        base.Start(target);
        m_count = 0;
        m_innerNode.Start(target);
    }

    public override void Update(float dt)
    {
        if (!UpdateChild(m_innerNode, dt) || !m_innerNode.IsDone()) return;
        var isForgotten = m_times == int.MaxValue && Target.Item == null;           // nobody is left to stop it
        if (++m_count >= m_times || isForgotten) IsDone = true;
        else m_innerNode.Start(Target);
    }
}
