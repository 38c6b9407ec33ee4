using System.Numerics;
using static Client.Tools.Editors.Zones.HexMetrics;

namespace Client.Tools.Editors.Zones;

/// <summary>Hexagons with pointed tops.</summary>
sealed class HexMesh : TileMesh
{
    protected override string MeshName => "Hex Mesh";

    protected override Vector3[] Corners =>
        Flat(1, [0, outerRadius, innerRadius, 1, innerRadius, -1, 0, -outerRadius, -innerRadius, -1, -innerRadius, 1]);
}
