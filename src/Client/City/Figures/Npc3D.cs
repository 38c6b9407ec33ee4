using System.Numerics;
using Client.Common;
using Engine;
using Engine.Animating;
using Engine.Objects;

namespace Client.City.Figures;

/// <summary>The model of a figure with an animator, which gets the WalkState as its integer "state".</summary>
sealed class Npc3D : Behaviour, INpcModel
{
    Animator? m_animator;
    WalkState m_state = WalkState.Idle;

    protected override void Awake() => m_animator = Util.GetOneWidget<Animator>(Transform);

    protected override void OnEnable() => OnStateChanged(m_state);

    public void OnStateChanged(WalkState state)
    {
        m_state = state;
        if (m_animator == null) return;
        m_animator.SetInt("state", (int)state);
        m_animator.Speed = 1;
    }

    public void CheckDirection(Vector3 local_pos)
    {
        if (!Maths.Same(local_pos, Transform.LocalPosition)) Transform.LookAt(Transform.Parent?.ToWorld(local_pos) ?? local_pos);
    }

    /// <summary>The clips always play at their own speed.</summary>
    public void SetAnimationSpeed(float speed) => m_animator?.Speed = 1;
}
