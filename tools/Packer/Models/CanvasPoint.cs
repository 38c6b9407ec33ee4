using System.Numerics;

namespace Packer.Models;

/// <summary>A corner in the picture: x and y in samples from the upper left, and the greater depth is the nearer.</summary>
readonly record struct CanvasPoint(float X, float Y, float Depth, Vector3 Color);
