using Engine.Objects;

namespace Client.UI.Framework.Motions;

/// <summary>Runs motions together, until the last is done.</summary>
sealed class SpawnPlan(MotionBase?[] m_nodes) : MotionPlan(m_nodes.Max(static node => node?.GetDuration() ?? 0))
{
    public override void Start(SceneObject? target)
    {
        base.Start(target);
        foreach (var node in m_nodes) node?.Start(target);
    }

    public override void Update(float dt)
    {
        var allDone = true;
        foreach (var node in m_nodes)
        {
            if (node is null) continue;
            if (!UpdateChild(node, dt)) return;
            allDone &= node.IsDone();
        }
        IsDone = allDone;
    }
}
