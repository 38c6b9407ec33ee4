using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>A shot (wave) of a stage, with the condition that completes it.</summary>
sealed class GameShotCSV
{
    [Column(0)] public int StageId;
    [Column(1)] public int WaveId;
    [Column(2)] public int CompleteContionalId;
    [Column(3)] public string CompleteArg = "";
    [Column(4, Cell.SemicolonsOrNone, Names = eAC_CsvGameEventCfg, InOwnStage = true)] public int[]? StartEvents;
    [Column(5, Cell.SemicolonsOrNone, Names = eAC_CsvGameEventCfg, InOwnStage = true)] public int[]? EndEvents;
}
