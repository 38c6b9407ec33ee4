using System.Numerics;

namespace Engine;

/// <summary>A rectangle with its origin at the lower left corner, y up.</summary>
public record struct Rect(float X, float Y, float Width, float Height)
{
    public readonly float XMin => X;
    public readonly float YMin => Y;
    public readonly float XMax => X + Width;
    public readonly float YMax => Y + Height;
    public readonly Vector2 Min => new(X, Y);
    public readonly Vector2 Max => new(XMax, YMax);
    public readonly Vector2 Size => new(Width, Height);
    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static Rect FromEdges(float xMin, float yMin, float xMax, float yMax) => new(xMin, yMin, xMax - xMin, yMax - yMin);

    /// <summary>Whether the point is inside. The lower and left edges count as inside, the upper and right edges don't.</summary>
    public readonly bool Contains(Vector2 point) => point.X >= XMin && point.X < XMax && point.Y >= YMin && point.Y < YMax;

    public readonly bool Overlaps(Rect other) => other.XMax > XMin && other.XMin < XMax && other.YMax > YMin && other.YMin < YMax;

    /// <summary>The rectangle shrunk by the given left, bottom, right and top amounts. Negative amounts grow it.</summary>
    internal readonly Rect Inset(Vector4 by) => FromEdges(XMin + by.X, YMin + by.Y, XMax - by.Z, YMax - by.W);

    /// <summary>The overlap of both rectangles. Its area is 0 if they don't overlap.</summary>
    public readonly Rect Intersect(Rect other)
    {
        float xMin = MathF.Max(XMin, other.XMin), yMin = MathF.Max(YMin, other.YMin);
        return FromEdges(xMin, yMin, MathF.Max(xMin, MathF.Min(XMax, other.XMax)), MathF.Max(yMin, MathF.Min(YMax, other.YMax)));
    }
}
