namespace ZorvGame;

/// <summary>What a number of stars, counted from 0, adds to a hero.</summary>
sealed class PlayerExtraCsvData
{
    public int Id;
    public int StarNum;
    public int HPAdditional;
    public int AtkAdditional;
    public int DefAdditional;
}
