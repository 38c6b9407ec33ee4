namespace ZorvGame;

/// <summary>One hero's statistics in a card battle.</summary>
sealed class RPGBattleEndStatus
{
    public int id;

    /// <summary>Damage dealt.</summary>
    public int harm;

    /// <summary>Damage taken.</summary>
    public int sustain;
    public int cure;
    public int level;
    public int force;
    public int pos;
    public int star;
}
