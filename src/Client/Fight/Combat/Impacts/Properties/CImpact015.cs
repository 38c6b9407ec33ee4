namespace ZorvGame;

/// <summary>Changes a property while it lasts. What its intervals add is never taken back.</summary>
sealed class CImpact015 : PropertyLogic
{
    protected override int GetPropFirstValue(CImpact impact, CCreature me) => impact.GetSkillLvValue(impact.GetImpactParam(PropFirstValue));

    protected override void OnIntervalOver(CImpact impact, CCreature me)
    {
        Apply(impact.GetImpactParam(PropIntervalValue), impact, me);
        PlayEffect(BattleIds.ImpactTickEffect, me);
    }
}
