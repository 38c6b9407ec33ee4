using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>One point of a patrol route.</summary>
sealed class PointsCsvData
{
    [Column(0)] public int StageId;
    [Column(1)] public int Id;                          // the route
    [Column(2)] public int Index;                       // the point's place in it
    public Vector2d Point;
    [Column(5, Cell.SemicolonsOrNone, Names = eAC_CsvGameEventCfg, InOwnStage = true)] public int[]? Events;

    [Column(3, Cell.Doubled)] float PointX { get => FixedMath.ToFloat(Point.x); set => Point.x = FixedMath.Create(value); }
    [Column(4, Cell.Doubled)] float PointY { get => FixedMath.ToFloat(Point.y); set => Point.y = FixedMath.Create(value); }
}
