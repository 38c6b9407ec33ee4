namespace ZorvGame;

/// <summary>May give up to three impacts to each target that a listed skill of the holder reaches.</summary>
sealed class CImpact106 : TriggerLogic
{
    const int Probability = 1;

    public override void OnEffectTarget(CImpact impact, CCreature me, CCreature target, int skillId)
    {
        if (IsListed(impact, skillId) && Holds(impact.GetImpactParam(Probability, impact.GetLevel()), me))
            AddBuffs(impact, me, target, first: 2);
    }
}
