using System.Numerics;
using Engine;
using Engine.UI.Meshes;

namespace Samples;

/// <summary>Draws smooth-edged shapes into a plot's mesh. Positions and sizes are the battle's logic units.</summary>
readonly struct PlotPen(MeshBuilder mesh, Vector2 centre, float pixelsPerUnit)
{
    const int CircleCorners = 40;

    public static Color Rgb(uint rgb, float alpha = 1) =>
        ((Color)new Color32((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb)).WithAlpha(alpha);

    /// <summary>A rectangle along the axes, with hard edges so that neighbours join without a seam.</summary>
    public void Box(Vector2 min, Vector2 max, Color color) => mesh.AddQuad(ToPixels(min), ToPixels(max), color, Vector2.Zero, Vector2.Zero);

    /// <summary>A bar that is filled from the left to a share between 0 and 1.</summary>
    public void Bar(Vector2 middle, Vector2 size, float share, Color color)
    {
        Vector2 min = middle - size / 2, rim = new(1 / pixelsPerUnit);
        Box(min - rim, min + size + rim, Rgb(0x10181f));
        Box(min, min + size * new Vector2(Math.Clamp(share, 0, 1), 1), color);
    }

    public void Dot(Vector2 middle, float radius, Color color)
    {
        Span<Vector2> corners = stackalloc Vector2[CircleCorners];
        Circle(middle, radius, corners);
        Fill(corners, color);
    }

    public void Ring(Vector2 middle, float radius, float width, Color color)
    {
        Span<Vector2> corners = stackalloc Vector2[CircleCorners];
        Circle(middle, radius, corners);
        Outline(corners, width, color);
    }

    public void Line(Vector2 from, Vector2 to, float width, Color color)
    {
        if (from == to) return;
        var side = Outward(from, to) * width / 2;
        Fill([from + side, to + side, to - side, from - side], color);
    }

    public void Outline(ReadOnlySpan<Vector2> corners, float width, Color color)
    {
        for (var i = 0; i < corners.Length; i++) Line(corners[i], corners[(i + 1) % corners.Length], width, color);
    }

    /// <summary>A convex shape whose corners go clockwise. Each edge gets a fringe of one pixel that fades out.</summary>
    public void Fill(ReadOnlySpan<Vector2> corners, Color color)
    {
        int first = mesh.Count, count = corners.Length;
        for (var i = 0; i < count; i++)
        {
            var outward = Outward(corners[(i + count - 1) % count], corners[i]) + Outward(corners[i], corners[(i + 1) % count]);
            var half = outward / Math.Max(outward.LengthSquared(), 0.5f);
            mesh.Add(new Vector3(ToPixels(corners[i]) - half, 0), color, Vector2.Zero);
            mesh.Add(new Vector3(ToPixels(corners[i]) + half, 0), color.WithAlpha(0), Vector2.Zero);
        }
        for (var i = 0; i < count; i++)
        {
            int inner = first + 2 * i, next = first + 2 * ((i + 1) % count);
            if (i > 0 && i < count - 1) mesh.AddTriangle(first, inner, next);
            mesh.AddTriangle(inner, inner + 1, next + 1);
            mesh.AddTriangle(inner, next + 1, next);
        }
    }

    /// <summary>The unit vector to the left of an edge, which points out of a clockwise shape.</summary>
    static Vector2 Outward(Vector2 from, Vector2 to) =>
        from == to ? Vector2.Zero : Vector2.Normalize(new Vector2(from.Y - to.Y, to.X - from.X));

    static void Circle(Vector2 middle, float radius, Span<Vector2> corners)
    {
        for (var i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners.Length);
            corners[i] = middle + new Vector2(sin, cos) * radius;
        }
    }

    Vector2 ToPixels(Vector2 point) => (point - centre) * pixelsPerUnit;
}
