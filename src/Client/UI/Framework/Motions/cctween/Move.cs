using System.Numerics;
using Client.UI.Framework.Motions;
using Engine.Objects;

namespace cctween;

/// <summary>Moves its object by a distance, from wherever that is when the motion starts.</summary>
sealed class Move(float duration, Vector3 deltaPos, PosType posType) : Motion(duration)
{
    readonly MotionSpace m_posType = (MotionSpace)posType;
    Vector3 m_startPos;

    protected override void Begin(Transform target) => m_startPos = m_posType.Read(target);

    protected override void Apply(float progress) => m_posType.Write(Target, m_startPos + deltaPos * progress);
}
