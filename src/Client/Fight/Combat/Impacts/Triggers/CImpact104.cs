namespace ZorvGame;

/// <summary>Gives up to four impacts to each target that a listed skill of the holder reaches.</summary>
sealed class CImpact104 : TriggerLogic
{
    public override void OnEffectTarget(CImpact impact, CCreature me, CCreature target, int skillId)
    {
        if (IsListed(impact, skillId)) AddBuffs(impact, me, target, first: 1);
    }
}
