using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Samples;

/// <summary>Square tiles in two colours, built at the start.</summary>
sealed class Floor : Behaviour
{
    Mesh? _mesh;

    [Setting] public int Tiles { get; set; } = 8;
    [Setting] public Color Light { get; set; } = Color.White;
    [Setting] public Color Dark { get; set; } = Color.Black;

    protected override void Awake()
    {
        var count = Tiles * Tiles;
        _mesh = new Mesh
        {
            Name = "floor", Positions = new Vector3[count * 4], Normals = new Vector3[count * 4],
            Colors = new Color32[count * 4], Triangles = new int[count * 6]
        };
        Array.Fill(_mesh.Normals, Vector3.UnitY);
        for (var i = 0; i < count; i++)
        {
            var (row, column) = Math.DivRem(i, Tiles);
            var corner = new Vector3(column - Tiles / 2f, 0, row - Tiles / 2f);
            ReadOnlySpan<Vector3> corners = [corner, corner + Vector3.UnitZ, corner + Vector3.UnitZ + Vector3.UnitX,
                corner + Vector3.UnitX];
            corners.CopyTo(_mesh.Positions.AsSpan(i * 4));
            _mesh.Colors.AsSpan(i * 4, 4).Fill((row + column) % 2 == 0 ? Light : Dark);
            for (var k = 0; k < 6; k++) _mesh.Triangles[i * 6 + k] = i * 4 + (k < 3 ? k : (k - 1) % 4);
        }
        _mesh.Upload();
        Require<MeshFilter>().Mesh = _mesh;
    }

    protected override void OnDestroy() => _mesh?.DestroyNow();
}
