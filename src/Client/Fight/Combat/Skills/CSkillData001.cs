namespace ZorvGame;

/// <summary>For each target, the data row's first and third impact go to the caster, and the second and fourth to the target.</summary>
sealed class CSkillData001 : CSkillDataLogic
{
    public override void EffectOnUnitOnce(in Cast cast, CCreature target, bool critical)
    {
        var impactIds = cast.Data.Param;
        GiveCaster(cast, impactIds[0], sender: target, critical);
        GiveCaster(cast, impactIds[2], sender: cast.Caster, critical);
        if (target == cast.Caster) return;
        Apply(cast, impactIds[1], target, critical);
        Apply(cast, impactIds[3], target, critical);
    }

    /// <summary>No damage is worked out for these impacts.</summary>
    static void GiveCaster(in Cast cast, int impactId, CCreature sender, bool critical)
    {
        using var impact = CImpactMgr.Create(impactId, cast.SkillId, cast.Caster);
        if (impact != null) RegisterImpactEvent(cast.Caster, sender, impact, critical);
    }
}
