namespace ZorvGame;

// Which skill the controlled hero casts on automatic. His ultimate is left to the panels.
sealed partial class CAiMasterPlayer
{
    IReadOnlyList<int> mSkillIdList = [];

    /// <summary>The skills that the level's present status allows.</summary>
    IReadOnlyList<int> mCurCanUseSkillIdList = [];

    /// <summary>Only the list's third skill is used: it is cast at an enemy whom the normal attack doesn't reach.</summary>
    public void SetSkillIDList(IReadOnlyList<int> skillIds) => mSkillIdList = skillIds;

    /// <summary>Casts the skill of an index as its button does.</summary>
    public void OnSkillEvent(int index)
    {
        if (Hero.IsDie() || Hero.SkillRowByIndex(index) is not { } skill) return;
        var target = Hero.GetTarget(skill.Id, skill.AimRange);
        Hero.PlayerUseSkillByIndex(index, target);
    }

    /// <summary>Extra skills such as the reload come first, then the passive, then the normal attack.</summary>
    void UpdateMasterBattle()
    {
        foreach (var start in Hero.AllStartSkills)
        {
            if (start.nSkillIndx < SkillSlot.Reload || !Map.IsPlayerInitSkillTypeValid(start.SkillType)
                || !Hero.CanUseSkillByIndex(start.nSkillIndx)) continue;
            Hero.PlayerUseSkillByIndex(start.nSkillIndx);
            return;
        }
        if (Master.PlayPassiveSkill()) return;
        Master.UpdateFaceToTarget();
        if (Hero.IsSkillCDByIndex(SkillSlot.Attack)) OnSkillEvent(SkillSlot.Attack);
    }

    void UseListedSkill(CCreature enemy)
    {
        if (mCurCanUseSkillIdList.Count == 0 && ChangeSkillFromDistance(enemy) is { } chosen)
        {
            Hero.StopMove();
            Use(chosen);
        }
        for (var i = mCurCanUseSkillIdList.Count - 1; i >= 0; i--)
        {
            if (BattleTables.Skill(mCurCanUseSkillIdList[i]) is not { } skill || !Hero.SkillIsSkillCooldowned(skill)) continue;
            Use(skill);
            return;
        }
    }

    void Use(SkillCsvInfo skill) => Hero.PlayerUseSkill(skill.Id, Hero.GetTarget(skill.Id, skill.MaxRange));

    SkillCsvInfo? ChangeSkillFromDistance(CCreature enemy)
    {
        if (mSkillIdList.Count <= SkillSlot.Passive || !Hero.CanUseSkillNow(0)) return null;
        if (BattleTables.Skill(mSkillIdList[SkillSlot.Passive]) is not { isCostEnergy: false } skill) return null;
        if (DistanceTo(enemy) >= FixedMath.Create(skill.MaxRange)) return null;
        if (Hero.CanUsePassiveSkill()) Hero.ResetUseBulletCount();
        return skill;
    }
}
