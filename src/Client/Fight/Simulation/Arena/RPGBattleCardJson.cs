namespace ZorvGame;

/// <summary>A hero's state at the end of a card battle.</summary>
sealed class RPGBattleCardJson
{
    public int energy;
    public int hp;
    public int id;
    public int pos;
    public int type_id;
}
