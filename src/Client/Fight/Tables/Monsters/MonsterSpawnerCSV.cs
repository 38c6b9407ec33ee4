/*
 * Describes one spawner: which monster appears, where, how many and at what pace. The position
 * cell can hold a world position or a grid cell, so PositionCell parses it into both fields and
 * picks one of them when it is written.
 */
using System.Numerics;
using static ZorvGame.eAllCSV;

namespace ZorvGame;

sealed class MonsterSpawnerCSV
{
    [Column(0)] public int StageId;
    [Column(1)] public int Id;
    [Column(2, Names = eAC_CsvMonsterCfg)] public int MonsterId;
    [Column(3)] public int SpawnType;
    public Vector3 RefreshPos;                          // world units
    public Vector2Int RefreshPosGrid;                   // the same cell, if it has two parts
    [Column(5)] public int Dir;                         // degrees
    [Column(6)] public int MonsterNumber;
    [Column(7)] public int SpawnDelay;
    [Column(8)] public int SpawnInterval;
    [Column(9)] public bool IsSingle;
    [Column(10)] public int SpawnArea;                  // the radius of the random placement
    [Column(11)] public bool IsPauseAi;

    [Column(4, Cell.Vector, Name = nameof(RefreshPos))]
    string PositionCell
    {
        // With RefreshPos at zero, a grid cell of 3 and 5 is written as "3;5". Otherwise the
        // vector is written, also when both fields are zero.
        get => RefreshPosGrid != default && RefreshPos == default
            ? $"{RefreshPosGrid.x.ToIntString()};{RefreshPosGrid.y.ToIntString()}"
            : StringCfgUtility.ReverseParseVector3(RefreshPos);
        // Both fields are set from the same text on each assignment, so they can't come from
        // different cells.
        set
        {
            RefreshPos = StringCfgUtility.ParseVector3(value);
            RefreshPosGrid = StringCfgUtility.ParseVector2Int(value);
        }
    }
}
