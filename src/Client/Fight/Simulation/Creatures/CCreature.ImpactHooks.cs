namespace ZorvGame;

// The events of a fight that a creature passes on to its impacts. A hook may change an amount, and later impacts see the change.
abstract partial class CCreature
{
    RunningImpacts Running => new(m_impacts);

    public void impactOnDamage(ref int damage, CCreature? attacker, int skillId, CImpact? damageImpact)
    {
        foreach (var (impact, logic) in Running) logic.onDamage(impact, this, attacker, ref damage, skillId, damageImpact);
    }

    public void ImpactOnDamageTarget(ref int damage, CCreature target, int skillId)
    {
        foreach (var (impact, logic) in Running) logic.onDamageTarget(impact, this, target, ref damage, skillId);
    }

    public void ImpactOnMapCreatureDamageEvent(ref int damage, CCreature? attacker, CCreature defender, CImpact? damageImpact, int skillId)
    {
        foreach (var (impact, logic) in Running)
            logic.OnCreatureDamage(impact, this, defender, attacker, ref damage, skillId, damageImpact);
    }

    public void impactOnCure(ref int cure, CCreature? caster, int skillId, CImpact? cureImpact)
    {
        foreach (var (impact, logic) in Running) logic.onCure(impact, this, caster, ref cure, skillId, cureImpact);
    }

    public void ImpactOnCureTarget(ref int cure, CCreature target, int skillId)
    {
        foreach (var (impact, logic) in Running) logic.onCureTarget(impact, this, target, ref cure, skillId);
    }

    public void ImpactOnEnegyChanged()
    {
        foreach (var (impact, logic) in Running) logic.onEnergyChanged(impact, this);
    }

    public void ImpactOnKillPlayer(CPlayer victim)
    {
        foreach (var (impact, logic) in Running) logic.onKillPlayer(impact, this, victim);
    }

    public void ImpactOnPlayerCastUltimateSkill(CPlayer caster, int skillId)
    {
        foreach (var (impact, logic) in Running) logic.onPlayerCastUltimateSkill(impact, this, caster, skillId);
    }

    public void ImpactOnCastSkillSuccess(int skillId)
    {
        foreach (var (impact, logic) in Running) logic.OnCastSkill(impact, this, skillId);
    }

    public void ImpactOnEffectTarget(CCreature target, int skillId)
    {
        foreach (var (impact, logic) in Running) logic.OnEffectTarget(impact, this, target, skillId);
    }

    public void ImpactOnSkillEffect(int skillId)
    {
        foreach (var (impact, logic) in Running) logic.OnSkillEffect(impact, this, skillId);
    }
}
