namespace ZorvGame;

/// <summary>
/// Launches the objects of another skill at each interval, aimed like the impact's own skill, at level 1 and without checks or costs.
/// </summary>
sealed class CImpact030 : CImpactLogic
{
    const int nSkillId = 0, nOnActive = 1;

    /// <summary>How often the impact has launched the skill whose bullets rise.</summary>
    const int OwnCount = 0;
    const int LowShots = 2;
    const float LowHeight = 1.4f, HighHeight = 1.8f;

    public override void onActive(CImpact impact, CCreature me)
    {
        if (impact.GetImpactParam(nOnActive) > 0) OnIntervalOver(impact, me);
    }

    protected override void OnIntervalOver(CImpact impact, CCreature me)
    {
        if (BattleTables.Skill(impact.GetImpactParam(nSkillId)) is not { } row) return;
        var info = me.GetSkillInfo(row.Id);
        info.AssignSkill(row);
        info.AssignSkillData(CGlobalCommonMgr.GetCSVSkillData(row.DataIdOf(1)));
        if (BattleTables.SkillShow(row.ShowId) is not { } show)
        {
            BattleLog.Error($"Impact {impact.m_typeId} can't launch skill {row.Id}: its show {row.ShowId} has no row in CsvSkillShowCfg");
            return;
        }
        using var view = new SkillViewHold(CSkillDataLogic.GetMtSkillbase(row.Id));
        if (view.View == null) return;

        var source = me.GetTarDepParams(impact.m_skillId);
        me.GetTarDepParams(row.Id).Set(row.Id, 1, source.GetTargetObj(), source.m_startPosition, source.m_targetPosition,
            source.m_direction);
        var isHigh = false;
        if (row.Id == BattleIds.RisingShotSkill)
        {
            impact.m_ownParams[OwnCount]++;
            isHigh = impact.m_ownParams[OwnCount] > LowShots;
        }
        CActionMgr.Instance.broadcastUnitStartInstantAction(view.View, me, row, isHigh ? HighHeight : LowHeight);
        var point = show.showType == eSkillShowType.Curve ? source.m_targetPosition : source.m_startPosition;
        info.m_skillObject = CSkillObjectMgr.CreateSkillObject(view.View, row, me, point, source.m_direction);
    }
}
