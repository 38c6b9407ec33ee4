namespace ZorvGame;

/// <summary>The indices by which a hero's skills are addressed. The level of index i is entry i - 1 of his skill levels.</summary>
static class SkillSlot
{
    public const int Attack = 0;
    public const int Ultimate = 1;
    public const int Passive = 2;
    public const int Reload = 3;

    // The levels of these three indices choose the hero's quality rows.
    public const int FirstQuality = 4;
    public const int LastQuality = 6;
    public const int Third = 7;

    /// <summary>An attribute skill takes the level of the index that lies this far before its own.</summary>
    public const int AttributeOffset = 3;
}
