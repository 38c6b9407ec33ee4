using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing;

namespace Client.WorldMap;

/// <summary>Reusable lists in which a flat mesh is put together.</summary>
sealed class MeshLists
{
    public List<Vector3> Vertices { get; } = [];
    public List<int> Triangles { get; } = [];
    public List<Vector2> UV { get; } = [];

    public void Clear()
    {
        Vertices.Clear();
        Triangles.Clear();
        UV.Clear();
    }

    /// <summary>Adds four corners as the triangles (0, 1, 2) and (2, 3, 0).</summary>
    public void AddQuad(ReadOnlySpan<Vector3> corners, ReadOnlySpan<Vector2> uv)
    {
        var first = Vertices.Count;
        Vertices.AddRange(corners);
        UV.AddRange(uv);
        Triangles.AddRange(first, first + 1, first + 2, first + 2, first + 3, first);
    }

    public void CopyTo(Mesh mesh) =>
        mesh.Fill(CollectionsMarshal.AsSpan(Vertices), CollectionsMarshal.AsSpan(Triangles), CollectionsMarshal.AsSpan(UV));
}
