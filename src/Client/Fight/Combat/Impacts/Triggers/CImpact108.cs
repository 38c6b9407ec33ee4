namespace ZorvGame;

/// <summary>Gives the holder up to four impacts whenever a hero of the side that parameter 0 names casts his ultimate.</summary>
sealed class CImpact108 : TriggerLogic
{
    enum CampType { SelfCampExcludeSelf, SelfCamp, EnemyCamp }

    public override void onPlayerCastUltimateSkill(CImpact impact, CCreature me, CPlayer caster, int skillId)
    {
        var counts = (CampType)impact.GetImpactParam(0) switch
        {
            CampType.SelfCampExcludeSelf => me.isFriend(caster) && caster != me,
            CampType.SelfCamp => me.isFriend(caster),
            CampType.EnemyCamp => !me.isFriend(caster),
            _ => true,
        };
        if (counts) AddBuffs(impact, me, me, first: 1);
    }
}
