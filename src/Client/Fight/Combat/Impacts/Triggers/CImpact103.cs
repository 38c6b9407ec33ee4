namespace ZorvGame;

/// <summary>Gives the holder up to four impacts whenever he casts a listed skill.</summary>
sealed class CImpact103 : TriggerLogic
{
    public override void OnCastSkill(CImpact impact, CCreature me, int skillId)
    {
        if (IsListed(impact, skillId)) AddBuffs(impact, me, me, first: 1);
    }
}
