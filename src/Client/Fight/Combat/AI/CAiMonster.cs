using static ZorvGame.EAiState;

namespace ZorvGame;

/// <summary>
/// Decides for a monster: it patrols or wanders, hunts the hero with the highest taunt, and goes home when it strays too far.
/// </summary>
sealed partial class CAiMonster : CAiCreature
{
    /// <summary>An enemy who is farther away is given up.</summary>
    const long s_ResetApproachDis = 100 * FixedMath.One;

    const long HomeRadius = 3 * FixedMath.One;

    /// <summary>The milliseconds until the next scan.</summary>
    int mScanTimer = -1;

    /// <summary>The range of the skill for which the monster approaches.</summary>
    long mSkillMaxRange;

    /// <summary>Where the enemy stood when the approach was planned.</summary>
    Vector2d m_CurApproachPos;

    int mRePlanTime = -1;
    bool mPatrolEnd;
    int mIndexOfMoveTo = 1;

    CMonster Monster => (CMonster)mCreature;

    MonsterAICSV Row => Monster.m_MonsterAICSV!;

    /// <summary>Whether the row limits how far the monster may stray. A monster without that limit never walks toward an enemy.</summary>
    bool HasLeash => Row.ResetTargetDist >= 1;

    public override void Init()
    {
        ToIdle();
        InitTarget();
        IsPause = Monster.PauseAi || GameShotMgr.Instance.GetCurShotID() < 0;
        if (BattleTables.BossSequence(Monster.m_MonsterID, CsvBossSkillSequence.Condition.Default) is { } sequence)
            SetSkillSequence(sequence);
    }

    /// <summary>Makes the hero with the highest taunt the enemy of the monster and of its team.</summary>
    public void InitTarget()
    {
        if (CPlayerMgr.GetMaster() != null && !Monster.IsDie() && SetCurEnemy(TauntPick())) TauntTeam();
    }

    public override void ToIdle()
    {
        Monster.SetPropNum(CreatureProp.CREATURE_PROPID_MOVESPEEDLEVEL, Monster.m_monsterCsv.lMoveSpeed);
        base.ToIdle();
    }

    public override void DelEnemy()
    {
        if (Monster.TeamTauntTargetId == mCurEnemyId) Monster.TeamTauntTargetId = NoEnemy;
        base.DelEnemy();
    }

    protected override void AiLogicIdle(int frameIndex)
    {
        if (Monster.m_PatrolId >= 1 && !mPatrolEnd) StartPatrol();
        else if (HasEnemy() || AdoptTeamTaunt()) ToApproachtar();
        else if (!ScanEnemy()) Wander(frameIndex);
    }

    protected override void AiLogicApproach(int frameIndex)
    {
        if (Monster.CheckState(DState.State_Revert)) WalkHome();
        else if (EnemyOrTaunter() is not { } enemy) ToIdle();
        else if (DistanceTo(enemy) is var distance && distance <= mSkillMaxRange) ToAttack();
        else if (distance > s_ResetApproachDis) GiveUp();
        else if (!IsWalking) ToApproachtar();
        else if (EGameFSP.Elapsed(frameIndex, mRePlanTime) > s_RePlanInterval && HasMoved(enemy, m_CurApproachPos))
        {
            mRePlanTime = frameIndex;
            ToApproachtar();
        }
    }

    protected override void AiLogicCombat(int frameIndex)
    {
        if (EnemyOrTaunter() is { } enemy) ToSkill(enemy);
        else if (!ScanEnemy()) ToIdle();
    }

    /// <summary>Passes one point of the route in each frame. The monster itself doesn't move.</summary>
    protected override void AiLogicPatrol(int frameIndex)
    {
        if (Monster.m_beginMove || Monster.IsLimitMove() || mPatrolEnd) return;
        var passed = BattleTables.Point(Map.m_sceneId, Monster.m_PatrolId, mIndexOfMoveTo);
        mIndexOfMoveTo++;
        if (passed != null) Monster.PatrolPosEvent?.Invoke(passed.Id, passed.Index);
        if (passed != null && BattleTables.Point(Map.m_sceneId, Monster.m_PatrolId, mIndexOfMoveTo) != null) return;
        mPatrolEnd = true;
        if (Monster.GetMonsterType() == eMonsterType.MONSTER_TYPE_MONSTER) ToIdle();
        if (passed != null) Monster.PatrolEndEvent?.Invoke(passed.Id, passed.Index);
    }

    void StartPatrol()
    {
        ChangeState(AiState_Patrol);
        if (Monster.m_mtBase is { } view) BattleOutput.Views.PlayAnima(view, BattleIds.PatrolAnimation);
        if (Monster.IsPoliceCar()) BattleOutput.Views.PlaySound(BattleIds.SirenSound);
    }

    void Wander(int frameIndex)
    {
        if (Row.RandMoveTime < 1 || IsWalking || EGameFSP.Elapsed(frameIndex, Monster.LastRandMoveTime) <= Row.RandMoveTime) return;
        Monster.LastRandMoveTime = frameIndex;
        var point = Monster.m_DefaultPos;
        Map.findRandomPos(ref point, Row.MoveDistance);
        WalkTo(point);
    }

    void WalkHome()
    {
        // An obstacle may have come to his home since he set out. He would circle it, if he didn't turn to the nearest free point.
        var home = Map.FreePosNear(Monster.m_DefaultPos);
        if (WayLeftTo(home) < HomeRadius) Monster.SetState(DState.State_Revert, false);
        else if (!IsWalking || (Monster.MovesByItself && Monster.m_moveTarget != home)) WalkTo(home);
    }

    CPlayer? TauntPick() => CPlayerMgr.GetMaxTauntPlayer(Monster.MapID) is { } hero && !hero.isUnbreakable()
        && Monster.isEnemy(hero) ? hero : null;

    void TauntTeam()
    {
        foreach (var member in CMonsterMgr.All(Monster.MapID))
            if (member.TeamId == Monster.TeamId) member.TeamTauntTargetId = mCurEnemyId;
    }

    /// <summary>
    /// Takes the team's target as the enemy. It is stored as a bare uid; if a hero and a monster share that uid, the hero is taken.
    /// </summary>
    bool AdoptTeamTaunt()
    {
        if (mCurEnemyId != NoEnemy || Monster.TeamTauntTargetId < 0) return false;
        var target = CThingMgr.GetCreature(Monster.TeamTauntTargetId, Monster.MapID);
        if (Monster.isEnemy(target) && SetCurEnemy(target)) return true;
        Monster.TeamTauntTargetId = NoEnemy;
        return false;
    }

    /// <summary>The living enemy, or else whoever has hurt the monster most, who then becomes the enemy.</summary>
    CCreature? EnemyOrTaunter()
    {
        if (LivingEnemy is { } enemy) return enemy;
        if (Monster.CurTauntId == NoEnemy) return null;
        var taunter = CThingMgr.GetCreature(mCurEnemyType, Monster.CurTauntId, Monster.MapID);
        if (!SetCurEnemy(taunter)) Monster.ClearTaunt(Monster.CurTauntId);
        return taunter;
    }

    /// <summary>
    /// Looks for an enemy at intervals. The hero with the highest taunt is taken at any distance, others only within the scan radius.
    /// </summary>
    bool ScanEnemy()
    {
        mScanTimer -= EGameFSP.clientFrameMsTime;
        if (mScanTimer > 0) return false;
        mScanTimer = Row.ScanInterval;
        if (!SetCurEnemy(TauntPick() ?? Map.ScanEnemy(Monster, FixedMath.Create(Row.ScanEnemyDist)))) return false;
        TauntTeam();
        if (HasLeash) ToApproachtar();
        else ToAttack();
        return true;
    }

    void ToApproachtar()
    {
        Monster.SetState(DState.State_Approach, true);
        if (HasStrayed())
        {
            WalkTo(Monster.m_DefaultPos);
            DelEnemy();
            Monster.SetState(DState.State_Revert, true);
            ChangeState(AiState_Approach);
        }
        else if (LivingEnemy is { } enemy) PlanApproach(enemy);
        else GiveUp();
    }

    bool HasStrayed() => HasLeash && !Monster.CheckState(DState.State_Revert)
        && WayLeftTo(Monster.m_DefaultPos) > FixedMath.Create(Row.ResetTargetDist);

    void PlanApproach(CCreature enemy)
    {
        var skillId = _sequence?.skillSequence[_skillSeqIndex] ?? ChangeSkillFromDistance(enemy);
        if (BattleTables.Skill(skillId) is not { } skill)
        {
            BattleLog.Error($"找不到对应的技能数据:{skillId}");
            return;
        }
        mSkillMaxRange = FixedMath.Create(skill.MaxRange);
        if (DistanceTo(enemy) < mSkillMaxRange) ToAttack();
        else if (!HasLeash) GiveUp();
        else
        {
            WalkToward(enemy, mSkillMaxRange);
            m_CurApproachPos = enemy.m_curPos;
            ChangeState(AiState_Approach);
        }
    }
}
