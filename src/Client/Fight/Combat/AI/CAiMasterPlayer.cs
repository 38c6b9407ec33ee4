using static ZorvGame.EAiState;

namespace ZorvGame;

/// <summary>
/// Decides for the controlled hero during automatic play, and runs the level's scripted operations. In either mode it first walks
/// him to the level's start point, where the fight begins.
/// </summary>
sealed partial class CAiMasterPlayer : CAiHero
{
    const long mReachEndDis = FixedMath.One;
    const float WalkInPace = 1.8f;
    const int EnterFightDelay = 1000;

    /// <summary>While false, the hero stays in shoot combat.</summary>
    public bool CanExitShoot = true;

    /// <summary>The range of the normal attack.</summary>
    long mSkillRange;

    long maxScanDis;
    bool mSprint;
    int mLastApproachPlanTime = -1;

    /// <summary>The hero has not reached the level's start point yet. The companions wait for that.</summary>
    public bool isFirstIdle { get; private set; } = true;

    /// <summary>Where the level sends the hero; null while he is free.</summary>
    public Vector2d? mForceMoveToPos { get; private set; }

    public bool IsAiMode => BattleOutput.Panels.isAutoPlay && !Map.IsLevelOver;

    CMasterPlayer Master => (CMasterPlayer)mCreature;

    public override void Init()
    {
        base.Init();
        maxScanDis = FixedMath.Create(Hero.Row!.ScanDis);
        if (Hero.SkillRowByIndex(SkillSlot.Attack) is { isCostEnergy: false } attack) mSkillRange = FixedMath.Create(attack.MaxRange);
        InitScript();
    }

    public void SetForceMoveToPos(Vector2d pos, bool sprint)
    {
        mForceMoveToPos = pos;
        mSprint = sprint;
    }

    public override void AiLogic(int frameIndex)
    {
        if (Hero.IsDie()) return;
        var isAiMode = IsAiMode;
        var walksIn = isFirstIdle && mForceMoveToPos != null && !Map.IsLevelOver;
        if (isAiMode || walksIn) base.AiLogic(frameIndex);
        if (isAiMode) mSerialOperation.Update(frameIndex);
    }

    protected override void AiLogicIdle(int frameIndex)
    {
        if (mForceMoveToPos is { } point) ToApproach(point, frameIndex);
        else if (FindEnemy() is not { } enemy) return;
        else if (DistanceTo(enemy) > mSkillRange) ToApproachtar(enemy);
        else ToAttack();
    }

    protected override void AiLogicApproach(int frameIndex)
    {
        if (mForceMoveToPos is { } point)
        {
            if (WayLeftTo(point) > mReachEndDis) ToApproach(point, frameIndex);
            else Arrive();
        }
        if (IsAiMode) CheckSendSkill(frameIndex);
    }

    protected override void AiLogicCombat(int frameIndex) => CheckSendSkill(frameIndex);

    protected override void OnEnemyForced() => Master.Rescan(true);

    void ToApproach(Vector2d point, int frameIndex)
    {
        if (EGameFSP.Elapsed(frameIndex, mLastApproachPlanTime) > s_RePlanInterval && !Hero.IsLimitMove())
        {
            Hero.MoveTo(point, isFirstIdle ? (long)(Hero.GetSpeed() * WalkInPace) : 0, mSprint ? MoveOrigin.Sprint : MoveOrigin.Ai);
            mLastApproachPlanTime = frameIndex;
            Hero.SetState(DState.State_Approach, true);
        }
        ChangeState(AiState_Approach);
    }

    void Arrive()
    {
        mForceMoveToPos = null;
        mSprint = false;
        Hero.SetState(DState.State_Approach, false);
        ToAttack();
        if (!isFirstIdle) return;
        isFirstIdle = false;
        CFrameTimeMgr.Instance.RegisterEvent(CGlobalCommonMgr.IsCustomShotMapId() ? 0 : EnterFightDelay,
            static () => BattleOutput.Panels.EnterFightGame());
    }

    void ToApproachtar(CCreature enemy)
    {
        Hero.SetState(DState.State_Approach, true);
        if (enemy is CPlayer rival) WalkTo(PlaceNear(rival, mSkillRange));
        else WalkToward(enemy, mSkillRange);
        ChangeState(AiState_Approach);
    }

    /// <summary>The living enemy, or else the nearest one, who then becomes the enemy.</summary>
    CCreature? FindEnemy()
    {
        if (LivingEnemy is { } enemy) return enemy;
        DelEnemy();
        var found = Map.ScanEnemy(Hero, Math.Max(mSkillRange, maxScanDis));
        return SetCurEnemy(found) ? found : null;
    }

    void CheckSendSkill(int frameIndex)
    {
        var enemy = FindEnemy();
        var isInRange = enemy != null && DistanceTo(enemy) <= mSkillRange;
        if (enemy != null && (mForceMoveToPos == null || Map.IsMasterCanMoveShoot()))
        {
            if (!isInRange || !Map.IsMasterCanMoveShoot()) UseListedSkill(enemy);
            else if (!mSprint) UpdateMasterBattle();
        }

        if (mForceMoveToPos is { } point) ToApproach(point, frameIndex);
        else if (enemy == null) ToIdle();
        else if (!isInRange) ToApproachtar(enemy);
    }
}
