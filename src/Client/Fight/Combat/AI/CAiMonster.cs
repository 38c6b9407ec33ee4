namespace ZorvGame;

/// <summary>Decides for a monster.</summary>
sealed class CAiMonster : CAiCreature
{
    /// <summary>The monster has cast its rage skill.</summary>
    public bool _triggerRage;

    public void SetCurEnemy(CCreature? enemy) { }

    /// <summary>Replaces the fixed order in which a boss casts his skills, and starts it from its beginning.</summary>
    public void SetSkillSequence(CsvBossSkillSequence.BossSkillSequence sequence) { }
}
