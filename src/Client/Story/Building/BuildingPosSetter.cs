using System.Numerics;
using Engine.Objects;

namespace Client.Story.Building;

/// <summary>Places an object on the mini-game's grid. It is all that scenery needs; buildings derive from it.</summary>
class BuildingPosSetter : Behaviour
{
    /// <summary>The centre on the ground, as x and z.</summary>
    [Setting] public Vector2 CenterPos { get; set; }

    /// <summary>The size in cells.</summary>
    [Setting] public int xSize { get; set; } = 1;
    [Setting] public int ySize { get; set; } = 1;

    public Footprint Footprint => new((int)MathF.Floor(CenterPos.X - xSize / 2), (int)MathF.Floor(CenterPos.Y - ySize / 2), xSize, ySize);

    /// <summary>Moves the object there, snapped so that it covers whole cells.</summary>
    public void SetCenterPos(float x, float z)
    {
        CenterPos = new Vector2(Snap(x, xSize), Snap(z, ySize));
        Transform.LocalPosition = new Vector3(CenterPos.X, 0, CenterPos.Y);
    }

    /// <summary>Takes the centre from where the object stands, rounded; halves go to the even neighbour.</summary>
    public void SavePosData() => CenterPos = new Vector2(MathF.Round(Transform.LocalPosition.X), MathF.Round(Transform.LocalPosition.Z));

    public bool CheckIsOverlap(BuildingPosSetter other) =>
        MathF.Abs(CenterPos.X - other.CenterPos.X) < (xSize + other.xSize) / 2
            && MathF.Abs(CenterPos.Y - other.CenterPos.Y) < (ySize + other.ySize) / 2;

    static float Snap(float place, int size) => MathF.Floor(place) + (size % 2 == 0 ? 0 : 0.5f);
}
