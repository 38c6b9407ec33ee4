using static ZorvGame.SystemMessageKey;

namespace ZorvGame;

/// <summary>
/// Checks requests for skills and starts them. The reason of a refusal is left in the creature's CTarDepParams for the skill.
/// </summary>
static class CSkillMgr
{
    public static bool ProcessSkillRequest(
        CCreature creature, int skillId, int level, CCreature? target, Vector2d startPos, Vector2d targetPos, Vector2d targetDir)
    {
        if (BattleTables.Skill(skillId) is not { } row) return false;
        var request = creature.GetTarDepParams(skillId);
        if (skillId == -1)
        {
            request.m_errCode = SYSMSG_OK;
            return true;
        }
        if (creature.IsDie()) return request.Refuse(SYSMSG_DIE);
        if (creature.skillCanUseThisSkillInThisStatus(skillId) != SYSMSG_OK) return request.Refuse(SYSMSG_LIMITUSESILL);
        if (!creature.SkillIsSkillCooldowned(row)) return request.Refuse(SYSMSG_COOLDOWNING);
        if (!CActionMgr.Instance.CanDoNextAction(creature, skillId)) return request.Refuse(SYSMSG_BUSY);

        request.Set(skillId, level, target, startPos, targetPos, targetDir);
        if (!ActiveSkill(creature, row, request)) return false;
        creature.OnCastSkillSuccess(skillId);
        return true;
    }

    /// <summary>Starts the cast. Returns true once the checks have passed, even if the start itself then fails.</summary>
    static bool ActiveSkill(CCreature creature, SkillCsvInfo row, CTarDepParams request)
    {
        var info = creature.GetSkillInfo(row.Id);
        instanceSkill(info, row, request);
        if (info.GetDataLogic() is not { } logic) return request.Refuse(SYSMSG_INVALIDSKILL);
        var cast = new Cast(creature, info);
        if (!CSkillDataLogic.IsConditionSatisfied(cast)) return false;

        info.m_skillState = true;
        switch (row.Type)
        {
            case emSkillType.Type_Charge: logic.StartCharging(cast); break;
            case emSkillType.Type_Channel: CSkillDataLogic.StartChanneling(cast); break;
            case emSkillType.Type_Launch: logic.StartLaunching(cast); break;
            default: BattleLog.Warning($"尝试激活一个不需要激活的技能 {row.Id}！"); break;
        }
        return true;
    }

    /// <summary>Fills the record for the requested level, which is corrected if the skill doesn't have it.</summary>
    static void instanceSkill(CSkillInfo info, SkillCsvInfo row, CTarDepParams request)
    {
        if (request.m_SkillLevel == 0) CorrectLevel(1);
        if (request.m_SkillLevel > row.MaxLevel) CorrectLevel(row.MaxLevel);

        var dataId = row.DataIdOf(request.m_SkillLevel);
        info.AssignSkill(row);
        info.AssignSkillData(BattleTables.SkillData(dataId));
        if (info.Data == null) BattleLog.Error($"没有技能{row.Id}等级{request.m_SkillLevel}的id为{dataId}表格数据SkillData，请联系策划~~~");

        void CorrectLevel(int level)
        {
            BattleLog.Error($"技能{row.Id}等级{request.m_SkillLevel}非法！");
            request.m_SkillLevel = level;
        }
    }
}
