using System.Runtime.InteropServices;
using Client.Common.Containers;

namespace ZorvGame;

// A creature's skills and their cooldowns.
abstract partial class CCreature
{
    /// <summary>The id that stands for no cooldown in a skill's row.</summary>
    const int NoCooldown = -1;

    /// <summary>The learnt skills. The first is the normal attack.</summary>
    public readonly List<CSkill> mSkills = [];

    /// <summary>The running channel; null when idle.</summary>
    public CChannelAction? m_actionLogic;

    readonly Dictionary<int, CSkillInfo> m_dicSkillInfo = [];
    readonly Dictionary<int, CTarDepParams> m_dicTarDep = [];
    readonly List<CdInfo> mCooldownTimes = [];

    public CActionParams m_actionParams => field ??= new CActionParams(this);

    /// <summary>All cooldowns that were ever started, also those that have run out.</summary>
    public ReadOnlySpan<CdInfo> Cooldowns => CollectionsMarshal.AsSpan(mCooldownTimes);

    public static bool IsNormalAttack(int skillIndex) => skillIndex == 0;

    /// <summary>Learns a skill, or changes its level. False, with a log line, if a row is missing.</summary>
    public bool skillAddSkill(int skillId, int level)
    {
        if (BattleTables.Skill(skillId) is not { } row)
        {
            BattleLog.Info($"找不到技能:{skillId}");
            return false;
        }
        if (CGlobalCommonMgr.GetCSVSkillData(row.DataIdOf(level)) == null)
        {
            BattleLog.Info($"找不到技能数据:{row.DataIdOf(level)}");
            return false;
        }
        if (GetSkillIndexBySkillId(skillId) is >= 0 and var index) mSkills[index].mSkillLevel = level;
        else mSkills.Add(new CSkill(row, level));
        return true;
    }

    /// <summary>Raises a property permanently. More maximum health also heals the creature fully.</summary>
    public bool SkillAddAttrSkill(int attrSkillId, int level)
    {
        if (level == 0) return false;
        if (BattleTables.AttrSkill(attrSkillId) is not { } row || level < 0 || level > row.Value.Length)
        {
            BattleLog.Error($"属性技能[{attrSkillId}]不存在等级[{level}]配置!");
            return false;
        }
        var prop = (CreatureProp)row.Prop;
        ChangeProp(prop, row.Type, row.Value[level - 1]);
        if (prop == CreatureProp.CREATURE_PROPID_HPMAXCUR) InitPropNum(CreatureProp.CREATURE_PROPID_HPCUR, GetMaxHP());
        return true;
    }

    public CSkill? skillGetSkill(int skillId, int minLevel) =>
        GetSkillIndexBySkillId(skillId) is >= 0 and var index && mSkills[index].mSkillLevel >= minLevel ? mSkills[index] : null;

    /// <summary>The place of a skill in mSkills, or -1.</summary>
    public int GetSkillIndexBySkillId(int skillId)
    {
        for (var index = 0; index < mSkills.Count; index++)
            if (mSkills[index].mSkillId == skillId) return index;
        return -1;
    }

    public bool ClearAllSkill()
    {
        mSkills.Clear();
        return true;
    }

    public virtual int GetSkillLvBySkillId(int skillId) => 1;

    public CSkillInfo GetSkillInfo(int skillId) => m_dicSkillInfo.GetOrCreate(skillId);

    public CTarDepParams GetTarDepParams(int skillId) => m_dicTarDep.GetOrCreate(skillId);

    /// <summary>False if the skill is aimed at a creature and that one has left.</summary>
    public bool checkTargetValid(int skillId, EThingType targetType, long targetId) =>
        BattleTables.Skill(skillId) is { } row
        && (row.ClickType != eSelect_Targe.Select_Creature || CThingMgr.GetCreature(targetType, targetId, MapID) != null);

    /// <summary>
    /// Starts a cooldown, which the creature's action speed scales. Does nothing while the host has cooldowns switched off.
    /// </summary>
    public void SetCooldown(int cooldownId, int milliseconds, bool isRefresh = true)
    {
        if (Client.Inst() is not { m_cd: true }) return;
        var cooldown = new CdInfo(cooldownId, GetAcceleratedTime(Math.Max(milliseconds, 0)), CurrentFrame);
        if (FindCooldown(cooldownId) is >= 0 and var index) mCooldownTimes[index] = cooldown;
        else mCooldownTimes.Add(cooldown);
        if (isRefresh && this is CMasterPlayer master) master.SetUiCd(cooldownId, cooldown.tm / 1000f);
    }

    /// <summary>True means that the cooldown has run out, or was never started.</summary>
    public bool IsCooldowned(int cooldownId)
    {
        var index = FindCooldown(cooldownId);
        return index < 0 || EGameFSP.Elapsed(CurrentFrame, mCooldownTimes[index].sframeIndex) >= mCooldownTimes[index].tm;
    }

    /// <summary>True means that the skill is ready.</summary>
    public bool SkillIsSkillCooldowned(int skillId) => Editor_NoCD
        || (BattleTables.Skill(skillId) is { } row && SkillIsSkillCooldowned(row));

    public bool SkillIsSkillCooldowned(SkillCsvInfo row) =>
        Editor_NoCD
            || ((row.CommonCdType == NoCooldown || IsCooldowned(row.CommonCdType)) && (row.CdId == NoCooldown || IsCooldowned(row.CdId)));

    /// <summary>Replaces the list's content with the skills that are ready.</summary>
    public void GetCanUseSkillList(List<CSkill> ready)
    {
        ready.Clear();
        foreach (var skill in mSkills)
            if (SkillIsSkillCooldowned(skill.Row)) ready.Add(skill);
    }

    public List<CSkill> GetNoCanUseSkillList() => mSkills.FindAll(skill => !SkillIsSkillCooldowned(skill.Row));

    /// <summary>Ends the skills' own cooldowns; a common one runs on.</summary>
    public void ClearAllSkillCD()
    {
        foreach (var skill in GetNoCanUseSkillList()) SetCooldown(skill.Row.CdId, 0);
    }

    int FindCooldown(int cooldownId)
    {
        for (var index = 0; index < mCooldownTimes.Count; index++)
            if (mCooldownTimes[index].id == cooldownId) return index;
        return -1;
    }

    void ReleaseSkillObjects()
    {
        foreach (var info in m_dicSkillInfo.Values) info.m_skillObject = null;
    }
}
