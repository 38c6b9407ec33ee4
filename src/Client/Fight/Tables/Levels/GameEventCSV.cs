namespace ZorvGame;

/// <summary>A level event, which shots, areas and patrol points fire by its id.</summary>
sealed class GameEventCSV
{
    [Column(0)] public int StageId;
    [Column(1)] public int Id;
    [Column(2)] public GameEventType GameEventType;
    [Column(3, Cell.Bars)] public string[] EventParas = [];
}
