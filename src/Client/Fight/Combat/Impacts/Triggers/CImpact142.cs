namespace ZorvGame;

/// <summary>Gives an impact to a list of creatures whenever a listed skill of the holder has reached its targets.</summary>
sealed class CImpact142 : TriggerLogic
{
    const int BuffId = 1;

    public override void OnSkillEffect(CImpact impact, CCreature me, int skillId)
    {
        if (!IsListed(impact, skillId)) return;
        var level = impact.GetLevel();
        AddCastersBuffToList(impact.GetImpactParam(BuffId, level), impact, me, level);
    }
}
