using System.Numerics;

namespace Engine.UI.Meshes;

/// <summary>Builds the mesh of a partly filled image.</summary>
static class ImageFill
{
    static readonly Vector2[] s_corners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    /// <summary>
    /// For each radial method: its full sweep in degrees, and for each origin the centre, in fractions of the rectangle, and the angle
    /// at which a clockwise fill starts (0 is right, 90 up).
    /// </summary>
    static readonly (float Sweep, (Vector2 Center, float Start)[] Origins)[] s_radial =
    [
        (90, [(new(0, 0), 90), (new(0, 1), 0), (new(1, 1), -90), (new(1, 0), 180)]),
        (180, [(new(0.5f, 0), 180), (new(0, 0.5f), 90), (new(0.5f, 1), 0), (new(1, 0.5f), -90)]),
        (360, [(new(0.5f), -90), (new(0.5f), 0), (new(0.5f), 90), (new(0.5f), 180)]),
    ];

    public static void Add(MeshBuilder mesh, Rect rect, Rect uv, Color32 color, FillMethod method, int origin, float amount, bool clockwise)
    {
        if (amount <= 0) return;
        if (amount >= 1) mesh.AddQuad(rect.Min, rect.Max, color, uv.Min, uv.Max);
        else if (method >= FillMethod.Radial90)
            AddRadial(mesh, rect, uv, color, s_radial[method - FillMethod.Radial90], origin, amount, clockwise);
        else
        {
            var part = method == FillMethod.Horizontal ? new Vector2(amount, 1) : new Vector2(1, amount);
            var from = origin == 0 ? Vector2.Zero : Vector2.One - part;
            var to = from + part;
            mesh.AddQuad(rect.Min + rect.Size * from, rect.Min + rect.Size * to, color, uv.Min + uv.Size * from, uv.Min + uv.Size * to);
        }
    }

    /// <summary>Adds a triangle fan about the centre, with a vertex at each corner that the sweep passes.</summary>
    static void AddRadial(MeshBuilder mesh, Rect rect, Rect uv, Color32 color,
        (float Sweep, (Vector2 Center, float Start)[] Origins) method, int origin, float amount, bool clockwise)
    {
        var (center, start) = method.Origins[origin & 3];
        var turn = clockwise ? -1 : 1;
        if (!clockwise) start -= method.Sweep;
        var end = method.Sweep * amount;
        Span<float> angles = stackalloc float[s_corners.Length + 2];
        var count = 0;
        angles[count++] = 0;
        foreach (var corner in s_corners)
        {
            var toCorner = corner - center;
            if (toCorner == Vector2.Zero) continue;
            var passed = (MathF.Atan2(toCorner.Y, toCorner.X) * Maths.RadiansToDegrees - start) * turn % 360;
            if (passed < 0) passed += 360;
            if (passed > 0 && passed < end) angles[count++] = passed;
        }
        angles[count++] = end;
        angles[..count].Sort();

        var first = mesh.Count;
        AddPoint(center);
        for (var i = 0; i < count; i++)
        {
            AddPoint(EdgeAt(center, (start + angles[i] * turn) * Maths.DegreesToRadians));
            if (i > 0) mesh.AddTriangle(first, first + i, first + i + 1);
        }

        void AddPoint(Vector2 part) => mesh.Add(new Vector3(rect.Min + rect.Size * part, 0), color, uv.Min + uv.Size * part);
    }

    /// <summary>Where a line from the centre leaves the square from (0, 0) to (1, 1).</summary>
    static Vector2 EdgeAt(Vector2 center, float radians)
    {
        var (y, x) = MathF.SinCos(radians);
        var reach = Math.Min(Reach(center.X, x), Reach(center.Y, y));
        return Vector2.Clamp(center + new Vector2(x, y) * reach, Vector2.Zero, Vector2.One);

        static float Reach(float from, float step)
        {
            if (MathF.Abs(step) < 1e-5f) return float.MaxValue;
            var edge = step > 0 ? 1 : 0;
            return (edge - from) / step;
        }
    }
}
