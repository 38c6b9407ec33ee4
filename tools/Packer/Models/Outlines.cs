/*
 * Builds upward-facing geometry at y = 0. Make takes an outline from a disc or a list of points,
 * reshapes it in steps and passes it to Triangulated, with a Band around the inside if there is an
 * edge; Patch combines the same helpers. No state is shared, but a winding is: Shifted moves
 * inwards and Triangulated finds ears only on a clockwise polygon, for which Area is negative.
 */
using System.Numerics;

namespace Packer.Models;

/// <summary>Makes the faces of flat shapes and ground patches. Points are (x, z); every face looks upwards.</summary>
static class Outlines
{
    /// <summary>Cutting an outline into triangles takes up to cubic time.</summary>
    const int MostPoints = 1000;

    public static List<Face> Make(Shape shape, int sides, int seed)
    {
        var isPath = shape.Width > 0 && shape.Flat != null;
        var outline = shape.Flat == null
            ? Ellipse(Numbers.Pair(shape.Disc!, "disc"), sides)
            : Numbers.Pairs(shape.Flat, "flat", isPath ? 2 : 3);
        // Runs before the rounding, so that the corner cutting smooths the displaced points too.
        // The last key separates the x from the z offset.
        for (var i = 0; i < outline.Count; i++)
            outline[i] += shape.Rough * new Vector2(Numbers.Jitter(seed, i, 0), Numbers.Jitter(seed, i, 1));
        // Each pass doubles the number of points, so 4 corners with 'round' 5 become 128.
        for (var i = 0; i < shape.Round; i++) outline = CutCorners(outline, isClosed: !isPath);
        if (outline.Count > MostPoints) throw new FormatException($"the outline has more than {MostPoints} points; lower 'round'");
        // Goes along the right side and back along the left, which closes the line into a polygon.
        if (isPath)
            outline = [.. Shifted(outline, shape.Width / 2, isClosed: false),
                .. Enumerable.Reverse(Shifted(outline, -shape.Width / 2, isClosed: false))];
        // A path comes out counterclockwise here, and a written polygon may run either way.
        if (Area(outline) > 0) outline.Reverse();
        if (shape.Edge == 0) return Triangulated(outline);
        var inner = Shifted(outline, shape.Edge, isClosed: true);
        return [.. Band(outline, inner), .. Triangulated(inner)];
    }

    /// <summary>See Recipe.Patch. The size must not be empty.</summary>
    public static List<Face> Patch(float[] size)
    {
        if (size is not [var width, var depth, var fade])
        {
            var rim = Ellipse(Numbers.Pair(size, "patch"), 8);
            return Band(rim, rim.ConvertAll(_ => Vector2.Zero));
        }
        var inner = Ellipse(new Vector2(width, depth), 4);
        // Splits each corner in two, pushed out along one axis each, in the order that keeps the
        // octagon clockwise.
        List<Vector2> outer = [.. inner.SelectMany(corner =>
        {
            Vector2 sideways = new(MathF.CopySign(fade, corner.X), 0), lengthways = new(0, MathF.CopySign(fade, corner.Y));
            return corner.X * corner.Y > 0 ? new[] { corner + lengthways, corner + sideways } : [corner + sideways, corner + lengthways];
        })];
        // Doubling the inner corners gives Band equally long lists; the pieces at the corners
        // become triangles.
        return [.. Band(outer, [.. inner.SelectMany(corner => new[] { corner, corner })]), .. Triangulated(inner)];
    }

    public static bool Contains(List<Vector2> polygon, Vector2 point)
    {
        var isInside = false;
        for (var i = 0; i < polygon.Count; i++)
        {
            var a = polygon[i];
            var b = polygon[(i + 1) % polygon.Count];
            // Counts the edges to the right of the point; an odd number means inside. The edge's
            // ends lie on different sides of the point's height, so the division is never by zero.
            if (a.Y > point.Y != b.Y > point.Y && point.X < float.Lerp(a.X, b.X, (point.Y - a.Y) / (b.Y - a.Y))) isInside = !isInside;
        }
        return isInside;
    }

    /// <summary>Clockwise from above. With four sides it is the rectangle of that size.</summary>
    static List<Vector2> Ellipse(Vector2 size, int sides)
    {
        if (sides < 3) throw new FormatException($"a disc can't have {sides} sides");
        // Four corners lie on the diagonals, where sine and cosine are 0.707; the root of 2 brings
        // them out to exactly half the size.
        var radius = size / 2 * (sides == 4 ? MathF.Sqrt(2) : 1);
        return [.. Enumerable.Range(0, sides).Select(i => (2f * i - 1) / sides)
            .Select(halfTurns => new Vector2(float.SinPi(halfTurns), float.CosPi(halfTurns)) * radius)];
    }

    /// <summary>
    /// Replaces each edge by its points at 1/4 and 3/4. An open line keeps its two ends.
    /// </summary>
    static List<Vector2> CutCorners(List<Vector2> points, bool isClosed)
    {
        var cut = Enumerable.Range(0, isClosed ? points.Count : points.Count - 1).SelectMany(i =>
            new[] { Vector2.Lerp(points[i], points[(i + 1) % points.Count], 0.25f),
                Vector2.Lerp(points[i], points[(i + 1) % points.Count], 0.75f) });
        return isClosed ? [.. cut] : [points[0], .. cut, points[^1]];
    }

    /// <summary>The line moved to its right, which is inwards for a clockwise polygon.</summary>
    static List<Vector2> Shifted(List<Vector2> points, float by, bool isClosed) => [.. points.Select((point, i) =>
    {
        var before = i > 0 || isClosed ? Right(point - points[(i + points.Count - 1) % points.Count]) : Right(points[1] - point);
        var after = i < points.Count - 1 || isClosed ? Right(points[(i + 1) % points.Count] - point) : before;
        // At a right angle the dot product is 0, and the point moves by 'by' along both normals.
        // The floor of 0.5 keeps sharp corners from moving further than twice 'by'.
        return point + (before + after) * (by / MathF.Max(1 + Vector2.Dot(before, after), 0.5f));
    })];

    static Vector2 Right(Vector2 way) => way == Vector2.Zero
        ? throw new FormatException("an outline has the same point twice in a row")
        : Vector2.Normalize(new Vector2(way.Y, -way.X));

    /// <summary>
    /// Pairs the lists by index, so they need the same length and order. Distinct turns a quad with
    /// coinciding corners into a triangle.
    /// </summary>
    static List<Face> Band(List<Vector2> outer, List<Vector2> inner) => [.. outer.Select((point, i) =>
    {
        var next = (i + 1) % outer.Count;
        return new Face([.. new[] { At(point, 1), At(outer[next], 1), At(inner[next]), At(inner[i]) }.Distinct()]);
    })];

    /// <summary>
    /// Cuts a clockwise polygon into triangles by clipping ears, the one with the shortest cut first, which avoids slivers.
    /// </summary>
    static List<Face> Triangulated(List<Vector2> polygon)
    {
        var left = new List<Vector2>(polygon);
        var faces = new List<Face>();
        while (left.Count > 2 && Area(left) < -1e-9f)
        {
            var ear = Enumerable.Range(0, left.Count).OrderBy(i => Vector2.DistanceSquared(EarAt(i)[0], EarAt(i)[2]))
                .FirstOrDefault(i => EarAt(i) is var triangle && Area(triangle) <= 0
                    && !left.Exists(point => !triangle.Contains(point) && Contains(triangle, point)), -1);
            if (ear < 0) break;
            // A flat ear is removed without a face.
            if (Area(EarAt(ear)) < 0) faces.Add(new Face([.. EarAt(ear).Select(point => At(point))]));
            left.RemoveAt(ear);
        }
        // A 4 by 2 rectangle with an edge of 1.5 turns inside out, to an area of +1, and is
        // refused here.
        return left.Count > 2 && MathF.Abs(Area(left)) > 1e-5f
            ? throw new FormatException("the outline crosses itself, or its edge is too wide")
            : faces;

        List<Vector2> EarAt(int i) => [left[(i + left.Count - 1) % left.Count], left[i], left[(i + 1) % left.Count]];
    }

    /// <summary>Negative for a clockwise polygon.</summary>
    static float Area(List<Vector2> polygon) =>
        polygon.Select((point, i) => Vector2.Cross(point - polygon[0], polygon[(i + 1) % polygon.Count] - polygon[0])).Sum() / 2;

    static Corner At(Vector2 point, float rim = 0) => new(new Vector3(point.X, 0, point.Y), rim) { Normal = Vector3.UnitY };
}
