namespace ZorvGame;

// Whom a skill is aimed at.
partial class CMap
{
    public virtual CCreature? GetSkillTarget(CCreature caster, eSelect_Targe clickType, bool selfCamp) => null;
}
