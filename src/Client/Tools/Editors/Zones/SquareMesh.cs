using System.Numerics;

namespace Client.Tools.Editors.Zones;

sealed class SquareMesh : TileMesh
{
    protected override string MeshName => "Fog Mesh";

    protected override Vector3[] Corners => SquareCorners(1);
}
