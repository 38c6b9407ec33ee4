/*
 * Shifts a transform in the space that its PosType picks. Begin stores the start position, and
 * Apply writes that start plus the delta times the progress, so rounding errors don't add up from
 * frame to frame.
 */
using System.Numerics;
using Client.UI.Framework.Motions;
using Engine.Objects;

namespace ZVTweenExtend;

/// <summary>Moves its object by a distance, from wherever that is when the motion starts.</summary>
sealed class Move : Motion
{
    readonly Vector3 m_deltaPos;
    readonly MotionSpace m_posType;
    Vector3 m_startPos;

    Move(float duration, Vector3 delta, PosType posType)
        : base(new TimedPlan(duration))
    {
        m_deltaPos = delta;
        // The cast goes by number, so both enums must keep matching values.
        m_posType = (MotionSpace)posType;
    }

    public static Move Create(float duration, Vector3 deltaPosition, PosType posType) => new(duration, deltaPosition, posType);

    protected override void Begin(Transform target) => m_startPos = m_posType.Read(target);

    protected override void Apply(float progress) => m_posType.Write(Target, m_startPos + m_deltaPos * progress);
}
