namespace ZorvGame;

/// <summary>A scripted operation of a hero in one stage.</summary>
sealed class PlayerAIOperationCSV
{
    [Column(0)] public int StageId;
    [Column(1)] public int PlayerId;
    [Column(2)] public int ListenEventId;               // the event that triggers it
    [Column(3, Cell.NumberIsOne)] public bool IsQueue;
    [Column(4)] public AIOperation OperationType;
    [Column(5)] public string Para1 = "";
    [Column(6)] public string Para2 = "";
    [Column(7)] public string Para3 = "";
    [Column(8)] public string Para4 = "";
}
