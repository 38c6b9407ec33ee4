namespace ZorvGame;

// A creature's skills, cooldowns and taunt table.
abstract partial class CCreature
{
    public bool skillAddSkill(int skillId, int level) => false;

    public bool SkillAddAttrSkill(int attrSkillId, int level) => false;

    public CSkill? skillGetSkill(int skillId, int minLevel) => null;

    public int GetSkillIndexBySkillId(int skillId) => -1;

    public virtual int GetSkillLvBySkillId(int skillId) => 1;

    public CTarDepParams GetTarDepParams(int skillId) => new();

    /// <summary>True means that the skill is ready.</summary>
    public bool SkillIsSkillCooldowned(int skillId) => true;

    public void SetTauntRatio(int ratio) { }

    /// <summary>Counts a hit in the taunt table.</summary>
    public virtual void BeHit(CCreature? attacker, int damage) { }
}
