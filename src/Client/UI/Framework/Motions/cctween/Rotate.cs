using System.Numerics;
using Engine.Objects;

namespace cctween;

/// <summary>Turns its object by local Euler angles, in degrees.</summary>
sealed class Rotate(float duration, Vector3 deltaAngle) : Motion(duration)
{
    Vector3 m_startAngle;

    protected override void Begin(Transform target) => m_startAngle = target.LocalEuler;

    protected override void Apply(float progress) => Target?.LocalEuler = m_startAngle + deltaAngle * progress;
}
