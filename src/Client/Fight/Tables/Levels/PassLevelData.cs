namespace ZorvGame;

sealed class PassLevelData
{
    [Column(0)] public int Index;

    /// <summary>By difficulty level, from 1 to 60. A level whose cell is empty has no entry.</summary>
    public Dictionary<int, PassLevel> dicPassLevel = [];
}
