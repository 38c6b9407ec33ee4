namespace ZorvGame;

/// <summary>One hero in the request for a card battle. The field names are the keys of its JSON.</summary>
sealed class HeroInput
{
    public int id;
    public int level;
    public int star;
    public int[]? skill_lv;

    /// <summary>The seat, from 1 to 5.</summary>
    public int battle_index;
    public int force;

    /// <summary>The troop type (a CampDefine), not the side on which the hero fights.</summary>
    public int camp;
    public PropInput[]? prop_list;
}
