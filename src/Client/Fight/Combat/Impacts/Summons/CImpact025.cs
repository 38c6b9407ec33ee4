using Client.Presentation.Quality;

namespace ZorvGame;

/// <summary>
/// Summons a decoy in front of the holder's team in place of any earlier one. All monsters go for it, and one shared impact links it
/// with the living heroes.
/// </summary>
sealed class CImpact025 : CImpactLogic
{
    const int IdxMonsterId = 0, IdxRage = 1, IdxLineBuffId = 2, IdxAddHPBuffId = 3;

    public override void onActive(CImpact impact, CCreature me)
    {
        var monsterId = impact.GetImpactParam(IdxMonsterId);
        foreach (var earlier in CMonsterMgr.GetMonsters(monsterId, me.MapID)) earlier.KillSelf();
        var centre = CPlayerMgr.GetAllPlayerCenterPos(me.getCampId(), me.MapID);
        var pos = me.Map.FreePosNear(centre + me.m_dirPos * impact.GetImpactParam(IdxRage));
        CMonsterMgr.ClearShieldInScene(me.MapID);
        if (me.Map.CreateMonster(monsterId, pos, me.m_dirPos.ToHeading(), onViewLoaded: ShowDetails) is not { } decoy) return;
        foreach (var monster in CMonsterMgr.All(me.MapID)) monster.m_AiMonster?.SetCurEnemy(decoy);

        using var link = CImpactMgr.Create(impact.GetImpactParam(IdxLineBuffId));
        if (link != null)
        {
            me.Map.RegisterImpactEvent(decoy, decoy, link);
            GiveTeam(link, decoy, me);
        }
        using var cure = CImpactMgr.Create(impact.GetImpactParam(IdxAddHPBuffId));
        if (cure == null) return;
        cure.m_skillDataId = impact.m_skillDataId;
        GiveTeam(cure, me, me);
    }

    /// <summary>The heroes share the one record, so each of their steps advances its time.</summary>
    static void GiveTeam(CImpact shared, CCreature sender, CCreature me)
    {
        foreach (var hero in CPlayerMgr.All(me.MapID))
            if (!hero.IsDie() && !me.isEnemyCamp(hero)) me.Map.RegisterImpactEvent(hero, sender, shared);
    }

    static void ShowDetails(CMonster decoy) => BattleOutput.Views.ShowModelPart(decoy.m_mtBase!, "high", DeviceManager.IsHighLevel());
}
