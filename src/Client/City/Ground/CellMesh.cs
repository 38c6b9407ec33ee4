using System.Numerics;
using Engine;
using Engine.Drawing;

namespace Client.City.Ground;

/// <summary>
/// A flat mesh with one quad for each cell of a grid. The quad of cell (x, z) has the index x + z * Width and its centre at
/// (x, 0, z) * size. Each quad shows one of the four quarters of the texture, numbered like EnumCellStatus: 0 lower left, 1 upper left,
/// 2 lower right, and any other number upper right.
/// </summary>
sealed class CellMesh
{
    const int Normal = (int)CityCellMgr.EnumCellStatus.Normal;

    // The quarters have a gap between them, so that filtering doesn't mix them.
    static readonly Vector2[] none_uvs = Quarter(0, 0), normal_uvs = Quarter(0, 0.55f), valid_uvs = Quarter(0.55f, 0),
        invalid_uvs = Quarter(0.55f, 0.55f);

    readonly float _halfSide;

    /// <param name="gap">A quad's side as a share of the cell's size.</param>
    /// <param name="quarter">What all quads show at first.</param>
    public CellMesh(int width, int height, float size, float gap, int quarter = Normal)
    {
        Width = width;
        Height = height;
        _halfSide = size * gap / 2;
        var count = width * height;
        Mesh = new Mesh { Name = "cells", Positions = new Vector3[count * 4], Uv = new Vector2[count * 4], Triangles = new int[count * 6] };
        for (var i = 0; i < count; i++)
        {
            AddSquare(i, i % width * size, i / width * size, Mesh.Positions, Mesh.Triangles);
            SetUvs(i, quarter);
        }
        Mesh.Upload();
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Whoever made this object destroys the mesh.</summary>
    public Mesh Mesh { get; }

    /// <summary>The texture coordinates of a quarter, in the order of a quad's corners. The array is shared: don't change it.</summary>
    public static Vector2[] GetUvsByType(int quarter) =>
        quarter switch { 0 => none_uvs, 1 => normal_uvs, 2 => valid_uvs, _ => invalid_uvs };

    /// <summary>The colour that goes with a quarter, for scripts. The mesh has no colours.</summary>
    public static Color GetColorByType(int quarter) => quarter switch
    {
        0 => new Color(0, 0, 0, 0),
        1 => new Color(0.81f, 0.855f, 0.67f, 0.5f),
        2 => new Color(0.325f, 0.878f, 0.176f, 0.4f),
        _ => new Color(0.85f, 0.337f, 0.337f, 0.5f),
    };

    /// <summary>The index of a cell's quad; -1 outside the grid.</summary>
    public int IndexOf(int x, int z) => (uint)x < (uint)Width && (uint)z < (uint)Height ? x + z * Width : -1;

    /// <summary>The change shows after Upload.</summary>
    public void SetUvs(int index, int quarter) => GetUvsByType(quarter).CopyTo(Mesh.Uv!, index * 4);

    /// <summary>Sends the texture coordinates alone.</summary>
    public void Upload() => Mesh.UploadUv();

    /// <summary>Writes one quad into the given arrays, and makes it show the normal quarter.</summary>
    public void AddSquare(int index, float x, float z, Vector3[] vertices, int[] triangles)
    {
        var first = index * 4;
        var o = _halfSide;
        ReadOnlySpan<Vector3> corners = [new(x - o, 0, z - o), new(x - o, 0, z + o), new(x + o, 0, z + o), new(x + o, 0, z - o)];
        ReadOnlySpan<int> order = [first, first + 1, first + 2, first + 2, first + 3, first];
        corners.CopyTo(vertices.AsSpan(first));
        order.CopyTo(triangles.AsSpan(index * 6));
        SetUvs(index, Normal);
    }

    static Vector2[] Quarter(float u, float v) => [new(u, v), new(u, v + 0.45f), new(u + 0.45f, v + 0.45f), new(u + 0.45f, v)];
}
