namespace ZorvGame;

/// <summary>The first three impacts of the data row go to the target.</summary>
sealed class CSkillData000 : CSkillDataLogic
{
    const int ImpactNumber = 3;
    const int ControlLogic = 14;

    public override void EffectOnUnitOnce(in Cast cast, CCreature target, bool critical)
    {
        for (var index = 0; index < ImpactNumber; index++)
        {
            var impactId = cast.Data.Param[index];
            if (!CImpactMgr.IsId(impactId) || BattleTables.Impact(impactId) is not { } row) continue;
            var isStun = row is { LogicId: ControlLogic, ParamValue1: 1 };
            if (!isStun || !ResistsStuns(target)) Apply(cast, impactId, target, critical);
        }
    }

    /// <summary>A real boss can't be stunned once he rages, or once his health is down to the faint percent of his row.</summary>
    static bool ResistsStuns(CCreature target)
    {
        if (target is not CMonster boss || !boss.IsRealBoss()) return false;
        if (boss.m_AiMonster is { _triggerRage: true }) return true;
        var percent = boss.m_monsterCsv.FaintPercent;
        return percent >= 1 && boss.GetHP() <= (double)boss.GetMaxHP() * percent * 0.01;
    }
}
