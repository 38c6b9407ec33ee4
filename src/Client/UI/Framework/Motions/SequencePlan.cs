using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>Runs motions one after the other, each from the frame after the one before it ended. A null motion halts it for good.</summary>
sealed class SequencePlan(MotionBase?[] m_nodes) : MotionPlan(m_nodes.Sum(static node => node?.GetDuration() ?? 0))
{
    int m_nodeIndex;

    public override void Start(SceneObject? target)
    {
        base.Start(target);
        m_nodeIndex = 0;
        m_nodes[0]?.Start(target);
    }

    public override void Update(float dt)
    {
        if (m_nodes[m_nodeIndex] is not { } node || !UpdateChild(node, dt) || !node.IsDone()) return;
        if (m_nodeIndex == m_nodes.Length - 1) IsDone = true;
        else m_nodes[++m_nodeIndex]?.Start(Target);
    }
}
