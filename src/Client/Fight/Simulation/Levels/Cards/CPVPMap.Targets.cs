namespace ZorvGame;

// Whom a skill is aimed at in a card battle, where heroes fight on both sides.
sealed partial class CPVPMap
{
    /// <summary>The nearest enemy on the whole field. The radius and stealth are ignored.</summary>
    public override CCreature? ScanEnemy(CCreature creature, long radius)
    {
        CCreature? pick = null;
        for (var kind = EThingType.THINGCLASS_ACTOR; kind <= EThingType.THINGCLASS_MONSTER; kind++)
        {
            foreach (CCreature other in GetObjList(kind).Values)
            {
                if (other.IsDie() || other.isUnbreakable() || !creature.isEnemyCamp(other) || other is CMonster { HasRunningAi: false })
                    continue;
                if (IsNearer(other, pick, creature)) pick = other;
            }
        }
        return pick;
    }

    public override CCreature? GetSkillTarget(CCreature caster, eSelect_Targe clickType, bool selfCamp, CCreature? fallback = null) =>
        PicksByMeasure(clickType) ? PickHero(caster, clickType, selfCamp, energyToBeat: int.MinValue) ?? fallback : fallback;

    protected override bool MayPick(CCreature caster, CPlayer hero, bool selfCamp) =>
        selfCamp ? !hero.IsDie() && !caster.isEnemyCamp(hero) : hero.CanBeTargeted() && caster.isEnemyCamp(hero);

    protected override void AddAll(CCreature caster, List<CCreature> targets, bool selfCamp)
    {
        AddHeroes(caster, targets, selfCamp);
        FillWithRepeats(targets);
    }
}
