namespace ZorvGame;

/// <summary>Makes impacts from the impact table.</summary>
static class CImpactMgr
{
    /// <summary>Tables write 0 or -1 where they mean no impact.</summary>
    public static bool IsId(int typeId) => typeId is not (0 or -1);

    /// <summary>A record for the caller to dispose. Null for no id, and with an error for one without a row or a logic.</summary>
    public static CImpact? Create(int typeId, int skillId = 0, CCreature? sender = null) =>
        IsId(typeId) ? InitImpactFromData(typeId, skillId, sender) : null;

    /// <summary>
    /// The impact takes the data row of the sender's last cast of the skill, or the skill's first if he never cast it. A continuance
    /// of 0 means the row's.
    /// </summary>
    public static CImpact? InitImpactFromData(int typeId, int skillId, CCreature? sender, int[]? customParams = null, int continuance = 0)
    {
        if (BattleTables.Impact(typeId) is not { } row)
        {
            BattleLog.Error(BattleTables.Impacts == null ? "buff == null" : $"找不到id为{typeId}的buff数据，请联系策划~~~");
            return null;
        }
        var impact = CImpact.Rent(row);
        if (impact.GetLogic() == null)
        {
            CLogicMgr.ReportUnknown(nameof(CsvStdImpactCfg), typeId, row.LogicId);
            impact.Release();
            return null;
        }
        if (sender != null && BattleTables.Skill(skillId) is { } skill)
        {
            impact.m_skillId = skillId;
            impact.m_skillDataId = sender.GetSkillInfo(skillId).Data?.Id ?? skill.DataIdOf(1);
        }
        if (customParams != null) impact.SetCustomParams(customParams);
        if (continuance != 0) impact.m_continuance = continuance;
        impact.m_beginTime = (sender?.Map ?? CMapMgr.Get())?.ServerManager.Context.currentFrameIndex ?? 0;
        return impact;
    }

    /// <summary>The impact's caster. If that was a hero who has left, the given creature becomes the caster.</summary>
    public static CCreature? getCaster(CCreature me, CImpact impact)
    {
        var caster = impact.GetCaster() ?? (impact.IsCreateByPlayer() ? me : null);
        if (caster != null) impact.SetCaster(caster);
        return caster;
    }
}
