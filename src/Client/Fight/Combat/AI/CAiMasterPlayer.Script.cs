namespace ZorvGame;

// How level events steer the controlled hero.
sealed partial class CAiMasterPlayer
{
    const int StatusShootTime = 250;

    /// <summary>What the hero does at a level event, by stage and event id. No table fills it.</summary>
    public static readonly Dictionary<(int StageId, int EventId), AiStatus> WaveIDToAiStatusId = [];

    OperationScript _script = null!;

    public MasterAIOperation mSerialOperation { get; private set; } = null!;

    public override void UnInit()
    {
        base.UnInit();
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.EventID, ListenEvent, Hero.MapID);
    }

    void InitScript()
    {
        _script = OperationScript.ParseAICfg(Map.m_sceneId);
        mSerialOperation = new MasterAIOperation(Master, this);
        mForceMoveToPos = _script.StartMoveTargetPos;
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.EventID, ListenEvent, Hero.MapID);
    }

    void ListenEvent(object? payload)
    {
        if (payload is not int eventId || Hero.IsDie()) return;
        if (BattleIds.PausesCompanions(eventId)) CPlayerMgr.PausePlayerAi(true, Hero.MapID);
        if (WaveIDToAiStatusId.TryGetValue((Map.m_sceneId, eventId), out var status)) TakeStatus(status, eventId);
        if (_script.QueueOperationConfig.TryGetValue(eventId, out var serial)) mSerialOperation.SendQueueSerialOperation(serial);
        if (_script.ParallelQueueOperationConfig.TryGetValue(eventId, out var groups)) mSerialOperation.DealParallelQueue(groups);
    }

    void TakeStatus(AiStatus status, int eventId)
    {
        CanExitShoot = status.Index != 1 || Map.m_sceneId != BattleIds.CustomShotMap;
        if (!CanExitShoot) Hero.EnterShootCombat(StatusShootTime);
        if (eventId == BattleIds.UltimateLessonEvent) mSerialOperation.PauseWithFullEnergy();
        mForceMoveToPos = status.ForceMovePos ?? mForceMoveToPos;
        if (status.ForceRotDir is { } degrees) Hero.SetDir(Vector2d.FromHeading(degrees), keepViewDir: true);
        mCurCanUseSkillIdList = status.SkillIds ?? mCurCanUseSkillIdList;
    }
}
