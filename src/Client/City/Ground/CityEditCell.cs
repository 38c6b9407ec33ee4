using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;

namespace Client.City.Ground;

/// <summary>
/// An edit grid on the first mesh filter at or below its object. Unlike CityCellMgr, it leaves the cells' statuses to scripts.
/// </summary>
sealed class CityEditCell : Behaviour
{
    CellMesh? _cells;

    CellMesh Cells => _cells ?? throw new InvalidOperationException($"{SceneObject.Path} has no cells yet: call InitEditCell first");

    /// <param name="gap">A quad's side as a share of the cell's size.</param>
    public void InitEditCell(int width, int height, float size, float gap)
    {
        _cells?.Mesh.Destroy();
        _cells = new CellMesh(width, height, size, gap);
        SceneObject.GetBelow<MeshFilter>(activeOnly: false)?.Mesh = _cells.Mesh;
    }

    /// <summary>Takes cell ids as CityCellMgr makes them, and a status number for each.</summary>
    public void UpdateUV(int[] pos_list, int[] status_list)
    {
        for (var i = 0; i < pos_list.Length; i++) CityCellMgr.SetCell(Cells, pos_list[i], status_list[i]);
        Cells.Upload();
    }

    /// <param name="uvs">Not used; scripts still pass it.</param>
    public void AddSquare(int index, float x_offset, float z_offset, Vector3[] verts, int[] triangles, Vector2[]? uvs) =>
        Cells.AddSquare(index, x_offset, z_offset, verts, triangles);

    public void SetUvs(int index, CityCellMgr.EnumCellStatus type) => Cells.SetUvs(index, (int)type);

    public Vector2[] GetUvsByType(CityCellMgr.EnumCellStatus type) => [.. CellMesh.GetUvsByType((int)type)];

    public Color GetColorByType(CityCellMgr.EnumCellStatus type) => CellMesh.GetColorByType((int)type);

    protected override void OnDestroy() => _cells?.Mesh.Destroy();
}
