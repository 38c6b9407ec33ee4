using System.Numerics;
using System.Runtime.InteropServices;

namespace Client.WorldMap.Borders;

/// <summary>The outlines of one tracing, each with its colour. A worker fills it and then hands it to the main thread for good.</summary>
sealed class BorderResult(bool isBaseView, float bandWidth)
{
    /// <summary>An outline's range in Points.</summary>
    public readonly record struct Outline(int First, int Count, string Color, DisplayType DisplayType);

    public bool IsBaseView => isBaseView;

    /// <summary>
    /// The corners at which the outlines turn, in world space. The region lies on the right, and the first point isn't repeated.
    /// </summary>
    public List<Vector3> Points { get; } = [];

    public List<Outline> Outlines { get; } = [];

    public ReadOnlySpan<Vector3> PointsOf(int outline) =>
        CollectionsMarshal.AsSpan(Points).Slice(Outlines[outline].First, Outlines[outline].Count);

    /// <summary>
    /// Makes the band that lies inside an outline. Along each stretch u runs from 0 to 1; v is 0 on the outline and 1 inside.
    /// </summary>
    public void MakeBand(int outline, MeshLists band)
    {
        var points = PointsOf(outline);
        band.Clear();
        for (var i = 0; i < points.Length; i++)
        {
            if (i > 0) AddCorner(band, band.Vertices[^2], band.Vertices[^1], u: 0);

            // One of the two stretches at a corner runs along x and the other along z. Each pushes the inner point to its right.
            var turn = points[(i + 1) % points.Length] - points[(i + points.Length - 1) % points.Length];
            var count = band.Vertices.Count;
            AddCorner(band, points[i], points[i] + new Vector3(MathF.Sign(turn.Z), 0, -MathF.Sign(turn.X)) * bandWidth, u: 1);
            if (i > 0) band.Triangles.AddRange(count, count - 1, count - 2, count + 1, count - 1, count);
        }
        var last = band.Vertices.Count - 1;
        band.Triangles.AddRange(0, last, last - 1, 1, last, 0);
    }

    static void AddCorner(MeshLists band, Vector3 outer, Vector3 inner, float u)
    {
        band.Vertices.AddRange(outer, inner);
        band.UV.AddRange(new Vector2(u, 0), new Vector2(u, 1));
    }
}
