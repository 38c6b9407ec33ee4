/*
 * Turns the numbers of a shape into faces with normals. Make gets the rings from Turned for round
 * shapes or from BoxRings for the others, tapers and roughens their points, and lets Join build
 * the faces. Omitted sides go before WithNormals works out the shading, so they have no part in
 * it. The rings of a shape must have the same number of corners in the same order, because Join
 * pairs them by index.
 */
using System.Numerics;
using Engine;

namespace Packer.Models;

/// <summary>
/// Makes the faces of solid shapes in their own space. Every solid is a stack of rings, joined by quads and closed by caps.
/// </summary>
static class Solids
{
    /// <summary>
    /// The cosine of the sharpest bend that smooth shading runs over. A cylinder of five sides is still round, and its caps stay flat.
    /// </summary>
    const float Crease = 0.26f;

    static readonly Dictionary<string, Vector3> s_sides = new()
    {
        ["top"] = Vector3.UnitY, ["bottom"] = -Vector3.UnitY, ["right"] = Vector3.UnitX, ["left"] = -Vector3.UnitX,
        ["front"] = Vector3.UnitZ, ["back"] = -Vector3.UnitZ,
    };

    /// <summary>
    /// A stated Smooth wins. Otherwise a shape is smooth if it is neither box nor roof and isn't
    /// roughened.
    /// </summary>
    public static bool IsSmooth(Shape shape) => shape.Smooth ?? (shape.Box ?? shape.Roof) == null && shape.Rough == 0;

    /// <param name="rodLength">The height of a shape with To.</param>
    /// <param name="seed">Chooses the roughness.</param>
    public static List<Face> Make(Shape shape, int sides, float? rodLength, int seed)
    {
        var rings = Rings(shape, sides, rodLength);
        var bottom = rings[0][0].Y;
        var top = rings[^1][0].Y;
        var taper = shape.Taper == null ? Vector2.One : Numbers.Pair(shape.Taper, "taper");
        // The depth shrinks to nothing at the top, which leaves a ridge along X.
        if (shape.Roof != null) taper.Y = 0;
        rings = rings.ConvertAll(ring => Array.ConvertAll(ring, point =>
        {
            // With a taper of [0.5, 1] a point halfway up keeps 0.75 of its X. A shape without
            // height keeps its scale, since the division would be 0 by 0.
            var scale = Vector2.Lerp(Vector2.One, taper, top == bottom ? 0 : (point.Y - bottom) / (top - bottom));
            return Roughened(point * new Vector3(scale.X, 1, scale.Y), shape.Rough, seed);
        }));

        var faces = Join(rings, isClosed: shape.Arc == null, hasCaps: !shape.Sheet);
        foreach (var side in shape.Omit)
        {
            if (!s_sides.TryGetValue(side, out var direction))
                throw new FormatException($"there is no side '{side}' to omit, only {string.Join(", ", s_sides.Keys)}");
            // The limit allows about 18° between normal and direction. "front" takes one side from
            // an upright cylinder of 12, whose neighbours are turned by 30°, but three from one of
            // 24, at 15°.
            faces.RemoveAll(face => Vector3.Dot(face.Normal, direction) > 0.95f);
        }
        faces = WithNormals(faces, IsSmooth(shape));
        // A sheet is seen from both sides. Its back is copied after the shading is done, so that
        // it gets the exact opposite of the finished normals.
        if (shape.Sheet) faces.AddRange([.. faces.Select(face => face.With(c => c with { Normal = -c.Normal }).Reversed())]);
        return faces;
    }

    static List<Vector3[]> Rings(Shape shape, int sides, float? rodLength)
    {
        if (shape.Turned != null) return Turned(Numbers.Pairs(shape.Turned, "turned", 2), Vector3.One, sides, shape.Arc);
        var numbers = shape.Box ?? shape.Roof ?? shape.Cylinder ?? shape.Cone ?? shape.Ball!;
        var size = Numbers.Size(numbers, "size");
        // The length replaces the height, whatever the shape states: [0.2] with a length of 1.5
        // becomes 0.2, 1.5, 0.2.
        if (rodLength is { } length) size = new Vector3(numbers[0], length, numbers[^1]);
        if (shape.Box != null || shape.Roof != null) return BoxRings(size, shape.Bevel);
        // The size counts whole widths, hence the radius of 0.5. These shapes stand on y = 0,
        // while a ball is centred on it.
        if (shape.Ball == null) return Turned([new(0.5f, 0), new(shape.Cone != null ? 0 : 0.5f, 1)], size, sides, shape.Arc);
        // Half a circle from pole to pole: two rings give (0, -0.5), (0.5, 0), (0, 0.5). SinPi is
        // exactly 0 at both ends, so each pole is a single point.
        var outline = Enumerable.Range(0, shape.Rings + 1)
            .Select(i => new Vector2(float.SinPi((float)i / shape.Rings), -float.CosPi((float)i / shape.Rings)) / 2);
        return Turned([.. outline], size, sides, shape.Arc);
    }

    /// <summary>A whole ring has a face at the front, not a corner.</summary>
    static List<Vector3[]> Turned(List<Vector2> outline, Vector3 size, int sides, float[]? arc)
    {
        if (sides < (arc == null ? 3 : 1)) throw new FormatException($"a round shape can't have {sides} sides");
        // Angle 0 looks along +Z. Four sides start at -45°, so the first one spans -45° to 45° and
        // faces the front.
        var range = arc == null ? new Vector2(-180f / sides, 360 - 180f / sides) : Numbers.Pair(arc, "arc");
        // An arc needs a corner at both ends; a whole ring comes back to its first.
        var corners = arc == null ? sides : sides + 1;
        var angles = Enumerable.Range(0, corners)
            .Select(i => float.Lerp(range.X, range.Y, (float)i / sides) * Maths.DegreesToRadians)
            .ToArray();
        return outline.ConvertAll(point =>
            Array.ConvertAll(angles, angle => new Vector3(MathF.Sin(angle) * point.X, point.Y, MathF.Cos(angle) * point.X) * size));
    }

    static List<Vector3[]> BoxRings(Vector3 size, float bevel)
    {
        if (bevel == 0) return [Ring(0, 0, 0), Ring(size.Y, 0, 0)];
        // Inset and cut add up to the bevel in each ring, so edges are cut at 45° and every corner
        // becomes a triangle.
        return [Ring(0, bevel, 0), Ring(bevel, 0, bevel), Ring(size.Y - bevel, 0, bevel), Ring(size.Y, bevel, 0)];

        // Eight points, of which two coincide at each corner that isn't cut.
        Vector3[] Ring(float y, float inset, float cut)
        {
            float x = size.X / 2 - inset, z = size.Z / 2 - inset;
            return [new(cut - x, y, z), new(x - cut, y, z), new(x, y, z - cut), new(x, y, cut - z), new(x - cut, y, -z),
                new(cut - x, y, -z), new(-x, y, cut - z), new(-x, y, z - cut)];
        }
    }

    /// <summary>The offset depends only on the point, so that faces which share a corner stay joined.</summary>
    static Vector3 Roughened(Vector3 point, float by, int seed)
    {
        int x = (int)MathF.Round(point.X * 1000), y = (int)MathF.Round(point.Y * 1000), z = (int)MathF.Round(point.Z * 1000);
        // Points at height 0 move only sideways, which keeps the base flat.
        return point + by * new Vector3(Numbers.Jitter(seed, x, y, z, 0), y == 0 ? 0 : Numbers.Jitter(seed, x, y, z, 1),
            Numbers.Jitter(seed, x, y, z, 2));
    }

    static List<Face> Join(List<Vector3[]> rings, bool isClosed, bool hasCaps)
    {
        var faces = new List<Face>();
        var count = rings[0].Length;
        for (var band = 0; band < rings.Count - 1; band++)
        {
            var lower = rings[band];
            var upper = rings[band + 1];
            // An open arc gets no wall between its last corner and its first.
            for (var side = 0; side < (isClosed ? count : count - 1); side++)
                faces.Add(Face.Through([lower[side], lower[(side + 1) % count], upper[(side + 1) % count], upper[side]], band, side));
        }
        if (hasCaps) faces.AddRange([Face.Through(rings[0]).Reversed(), Face.Through(rings[^1], rings.Count - 2)]);
        // Collapsed faces have no direction: the caps at the tip of a cone or the poles of a ball,
        // and the quads between coinciding corners of a box.
        faces.RemoveAll(face => face.Normal == Vector3.Zero);
        return faces;
    }

    static List<Face> WithNormals(List<Face> faces, bool isSmooth)
    {
        var normalsAt = faces.SelectMany(face => face.Corners.Select(corner => (corner.Position, face.Normal)))
            .ToLookup(pair => pair.Position, pair => pair.Normal);
        return faces.ConvertAll(face => face.With(corner => corner with { Normal = NormalOf(corner, face.Normal) }));

        Vector3 NormalOf(Corner corner, Vector3 own)
        {
            if (!isSmooth) return own;
            // Five sides bend by 72°, whose cosine of 0.31 passes; four bend by 90°, whose 0
            // doesn't. The face's own normal passes too, so the sum is never empty.
            var near = normalsAt[corner.Position].Where(other => Vector3.Dot(other, own) > Crease);
            return Vector3.Normalize(near.Aggregate(Vector3.Add));
        }
    }
}
