using System.Numerics;

namespace ZorvGame;

/// <summary>A place on an expedition map where a monster can stand.</summary>
sealed class ExpeditionMapData
{
    [Column(0)] public int MapID;
    [Column(1)] public int PosID;
    [Column(2, Cell.LenientVector)] public Vector3 Position;    // world units
    [Column(3, Cell.Whole)] public float Direction;             // degrees
}
