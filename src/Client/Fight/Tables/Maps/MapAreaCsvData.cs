/*
 * Spreads four number cells over the X and Z parts of two vectors, which places the area on the
 * ground plane.
 */
using System.Numerics;
using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>A rectangular trigger area of a stage.</summary>
sealed class MapAreaCsvData
{
    [Column(0)] public int StageId;
    [Column(1)] public int Id;
    [Column(2, IsResource = true)] public int ResId;
    public Vector3 Pos;                                 // world units
    /// <summary>
    /// No column gives a height, so Y stays 1 after reading, while X and Z start at 0 and come from
    /// columns 5 and 6.
    /// </summary>
    public Vector3 Size = Vector3.UnitY;
    [Column(7)] public int Dir;                         // degrees
    [Column(8, Cell.SemicolonsOrNone, Names = eAC_CsvGameEventCfg, InOwnStage = true)] public int[]? EnterEvents;

    /// <summary>
    /// These properties let a column set one part of a vector field and leave its other parts
    /// alone.
    /// </summary>
    [Column(3)] float PosX { get => Pos.X; set => Pos.X = value; }
    [Column(4)] float PosZ { get => Pos.Z; set => Pos.Z = value; }
    [Column(5)] float SizeX { get => Size.X; set => Size.X = value; }
    [Column(6)] float SizeZ { get => Size.Z; set => Size.Z = value; }
}
