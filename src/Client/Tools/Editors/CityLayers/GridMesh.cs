using System.Numerics;

namespace Client.Tools.Editors.CityLayers;

sealed class GridMesh : TileMesh
{
    protected override string MeshName => "Grid Mesh";

    protected override Vector3[] Corners => SquareCorners(CityEditorParam.grid_length);
}
