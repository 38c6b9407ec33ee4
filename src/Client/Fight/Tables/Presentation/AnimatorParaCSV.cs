namespace ZorvGame;

/// <summary>How an animation id drives an animator.</summary>
sealed class AnimatorParaCSV
{
    [Column(0)] public uint AnimaId;
    [Column(1)] public string ParaName = "";
    [Column(2)] public int ParaType;                    // 1 is a flag, 2 a trigger
    [Column(3, Cell.NumberIsNotZero)] public bool CanInterrupt;
    [Column(4, Cell.Semicolons)] public string[] StateNames = [];       // the states that belong to the animation
    [Column(5)] public int StateNamesType;              // 1: another of its own states may interrupt it
    public string Remark = "";                          // no column feeds it
}
