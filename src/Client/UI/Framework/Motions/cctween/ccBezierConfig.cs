using System.Numerics;

namespace cctween;

/// <summary>The points of a cubic Bezier curve, as offsets from its start.</summary>
record struct ccBezierConfig(Vector3 endPosition, Vector3 controlPoint_1, Vector3 controlPoint_2);
