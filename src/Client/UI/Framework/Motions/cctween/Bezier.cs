/*
 * Stores the local position in Begin, and then adds the curve's offset for the current progress to
 * it.
 */
using System.Numerics;
using Engine;
using Engine.Objects;

namespace cctween;

/// <summary>Moves its object along a cubic Bezier curve, in local space.</summary>
sealed class Bezier(float duration, ccBezierConfig cfg) : Motion(duration)
{
    Vector3 m_startPos;

    protected override bool IsDoneAfterStop => false;

    protected override void Begin(Transform target) => m_startPos = target.LocalPosition;

    /// <summary>
    /// The first control point is zero, so progress 0 gives the start itself.
    /// </summary>
    protected override void Apply(float progress) =>
        Target?.LocalPosition = m_startPos
            + Maths.Bezier([Vector3.Zero, cfg.controlPoint_1, cfg.controlPoint_2, cfg.endPosition], progress);
}
