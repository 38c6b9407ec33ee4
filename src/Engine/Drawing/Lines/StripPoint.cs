using System.Numerics;

namespace Engine.Drawing.Lines;

/// <summary>A point on a strip's centre line in world space, with its distance from the strip's start.</summary>
readonly record struct StripPoint(Vector3 Position, float Distance);
