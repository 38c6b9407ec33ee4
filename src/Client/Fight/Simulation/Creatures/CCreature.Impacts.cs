namespace ZorvGame;

// The impacts that lie on a creature, and the hooks through which they take part in a fight.
abstract partial class CCreature
{
    public bool ImpactRegisterImpact(CImpact impact) => false;

    public void ImpactEnterFrame(int frameIndex) { }

    public void ImpactOnFaintDisplay() { }

    public void ImpactOnDieDisplay() { }

    public void impactOnDamage(ref int damage, CCreature? attacker, int skillId, CImpact? damageImpact) { }

    public void ImpactOnDamageTarget(ref int damage, CCreature target, int skillId) { }

    public void ImpactOnMapCreatureDamageEvent(ref int damage, CCreature? attacker, CCreature defender, CImpact? damageImpact, int skillId) { }

    public void impactOnCure(ref int cure, CCreature? caster, int skillId, CImpact? cureImpact) { }

    public void ImpactOnCureTarget(ref int cure, CCreature target, int skillId) { }

    public void ImpactOnEnegyChanged() { }

    public void ImpactOnKillPlayer(CPlayer victim) { }

    public void ImpactOnPlayerCastUltimateSkill(CPlayer caster, int skillId) { }

    public void ImpactOnCastSkillSuccess(int skillId) { }

    public void ImpactOnEffectTarget(CCreature target, int skillId) { }

    public void ImpactOnSkillEffect(int skillId) { }
}
