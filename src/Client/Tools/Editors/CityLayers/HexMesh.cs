using System.Numerics;

namespace Client.Tools.Editors.CityLayers;

/// <summary>Hexagons with flat tops.</summary>
sealed class HexMesh : TileMesh
{
    const float C = HexCoordinate.InnerShare;

    protected override string MeshName => "Hex Mesh";

    protected override Vector3[] Corners => Flat(CityEditorParam.hex_length, [0.5f, C, 1, 0, 0.5f, -C, -0.5f, -C, -1, 0, -0.5f, C]);
}
