/*
 * Interpolates from the local scale that Begin reads to the final scale, so each start sets out
 * from the current scale.
 */
using System.Numerics;
using Engine.Objects;

namespace cctween;

/// <summary>Scales its object to a final local scale.</summary>
sealed class Scale(float duration, Vector3 finalScale) : Motion(duration)
{
    Vector3 m_startScale;

    protected override void Begin(Transform target) => m_startScale = target.LocalScale;

    protected override void Apply(float progress) => Target?.LocalScale = Vector3.Lerp(m_startScale, finalScale, progress);
}
