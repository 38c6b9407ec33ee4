using System.Numerics;
using Client.UI.Framework.Motions;
using Engine.Objects;

namespace cctween;

/// <summary>Moves its object by a distance, in a number of arcs that rise to this height above the straight way.</summary>
sealed class Jump(float duration, Vector3 deltaPos, float height, uint jumps, PosType posType) : Motion(duration)
{
    readonly MotionSpace m_posType = (MotionSpace)posType;
    Vector3 m_startPos;

    protected override void Begin(Transform target) => m_startPos = m_posType.Read(target);

    protected override void Apply(float progress)
    {
        var arc = progress * jumps % 1;
        m_posType.Write(Target, m_startPos + deltaPos * progress + Vector3.UnitY * (height * 4 * arc * (1 - arc)));
    }
}
