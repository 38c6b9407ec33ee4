using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Tools.Editors;

/// <summary>One mesh with a coloured tile for each cell of a grid. Painting changes only colours.</summary>
abstract class TileMesh : Behaviour
{
    static readonly ValueId s_opacity = "_Opacity";

    Mesh? _mesh;
    int _tileVertices;

    [Setting] public float Opacity { get; set; } = 1;

    /// <summary>A tile's corners around its middle, clockwise.</summary>
    protected abstract Vector3[] Corners { get; }

    protected abstract string MeshName { get; }

    /// <summary>Makes a clear tile around each point. Their order gives the tiles their indices.</summary>
    public void Triangulate(IEnumerable<Vector3> centres)
    {
        Vector3[] corners = Corners, tile = [Vector3.Zero, .. corners];
        _mesh?.DestroyNow();
        _mesh = new Mesh
        {
            Name = MeshName, IsDynamic = true,
            Positions = [.. centres.SelectMany(centre => tile.Select(offset => centre + offset))]
        };
        _tileVertices = tile.Length;
        _mesh.Colors = new Color32[_mesh.Positions.Length];
        _mesh.Uv = [.. _mesh.Positions.Select((_, i) => new Vector2(i % tile.Length == 0 ? 0 : 1, 0))];
        _mesh.Triangles = [.. from first in Enumerable.Range(0, _mesh.Positions.Length / tile.Length).Select(i => i * tile.Length)
                              from side in Enumerable.Range(0, corners.Length)
                              from vertex in (int[])[0, 1 + side, 1 + (side + 1) % corners.Length]
                              select first + vertex];
        _mesh.Upload();
        SceneObject.GetOrAdd<MeshFilter>().Mesh = _mesh;
        SceneObject.GetOrAdd<MeshRenderer>().Material.Shader = BuiltIn.Load<Shader>("shaders/tiles")!;
    }

    /// <summary>Recolours one tile.</summary>
    public void TriangulateOne(int index, Color color)
    {
        _mesh!.Colors.AsSpan(index * _tileVertices, _tileVertices).Fill(color);
        _mesh.UploadColors();
    }

    protected static Vector3[] SquareCorners(float length) => Flat(length / 2, [-1, -1, -1, 1, 1, 1, 1, -1]);

    /// <summary>Points on the ground, from pairs of x and z.</summary>
    protected static Vector3[] Flat(float scale, float[] pairs) =>
        [.. pairs.Chunk(2).Select(pair => scale * new Vector3(pair[0], 0, pair[1]))];

    protected override void LateStep() => Get<MeshRenderer>()?.Material.Values.SetFloat(s_opacity, Opacity);

    protected override void OnDestroy() => _mesh?.DestroyNow();
}
