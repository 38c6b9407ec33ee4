namespace ZorvGame;

/// <summary>
/// A monster falls into a rage that never ends: it grows, takes up its second skill sequence, and goes for the hero that its row names.
/// </summary>
sealed class CImpact017 : CImpactLogic
{
    /// <summary>The model's new scale, in thousandths.</summary>
    const int Scale = 0;
    const float GrowingSeconds = 1.2f;

    public override void onActive(CImpact impact, CCreature me)
    {
        if (me is not CMonster monster) return;
        if (BattleTables.BossSequence(monster.m_MonsterID, CsvBossSkillSequence.Condition.AfterRage) is { } sequence)
            monster.m_AiMonster?.SetSkillSequence(sequence);
        else
            BattleLog.Error(
                $"Monster {monster.m_MonsterID} keeps its skills in its rage: CsvBossSkillSequence has no row for it with condition 2");

        monster.SetState(DState.Rage, true);
        if (monster.m_mtBase is { } view)
        {
            BattleOutput.Views.SetSupportedHitAnims(view, [BattleIds.RageHitAnimation]);
            BattleOutput.Views.ScaleModel(view, impact.GetImpactParam(Scale) / 1000f, GrowingSeconds);
        }
        monster.m_AiMonster?.SetCurEnemy(CPlayerMgr.GetPlayerByIndex(monster.m_monsterCsv.RageAttackID, me.MapID));
    }
}
