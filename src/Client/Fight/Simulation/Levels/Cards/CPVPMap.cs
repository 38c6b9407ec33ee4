/*
 * Runs a battle between two teams of heroes from the start buffs to the result for the scripts.
 * CreateScene subscribes to deaths and skips, and EnterFrame then advances the fight as long as
 * Stage is Running. Damage and cure events add to totals per side and hero id meanwhile. A side's
 * last death or the time limit leads through GameEnd, which stops the fight, builds the result
 * from those totals and sends it, whereas a skip only stops the fight.
 */
using System.Runtime.InteropServices;
using Client.Common.Json;

namespace ZorvGame;

/// <summary>The map of a card battle: two teams fight by themselves until one is dead, the time is up, or the player skips.</summary>
sealed partial class CPVPMap : CMap
{
    const int VictoryPoseTime = 10;

    // By hero id; two heroes of one id on one side share an entry.
    readonly Dictionary<int, StatisticsData> SelfStatisticsData = [], EnemeyStatisticsData = [];

    /// <summary>
    /// Tells a defeat by time from a defeat by death in the result, as both reach GameEnd with won
    /// false.
    /// </summary>
    bool isTimeOut;

    public FGBattleInput? Input { get; set; }

    public PVPStage Stage { get; private set; }

    /// <summary>The result as the scripts got it; empty until the battle has one.</summary>
    public string BattleOutputJson { get; private set; } = "";

    /// <summary>
    /// Collects property changes and random draws, each with its frame, until GameEnd prints them.
    /// </summary>
    public CardBattleLog Protocol { get; } = new();

    /// <summary>A skipped battle has no result, and the level of any other ends only after the winners' cheers.</summary>
    public override bool IsDecided => Stage == PVPStage.ResultAnimation;

    int Frame => ServerManager.Context.currentFrameIndex;

    public override bool IsAutoSkill() => true;

    public override bool IsCardMap() => true;

    /// <summary>Starts without waiting for the scene, and therefore never takes the scene's walk grid.</summary>
    public override bool CreateScene(PVPStartParam param)
    {
        // Both listeners are tied to this map's id, and UnregisterEevent must remove them with the
        // same arguments.
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.PlayerDead, OnPlayerDead, MapId);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.SkipArena, OnSkip, MapId);
        LoadScene(BattleTables.Map(m_sceneId)!.m_CId);
        MapLoaded();
        return true;
    }

    public override void MapLoaded()
    {
        base.MapLoaded();
        CPlayerMgr.OnFightWaveStart(MapId);
        CPlayerMgr.OnGameStart(MapId);
        NotifyTimeUpdate(0);
    }

    public override void EnterFrame(int frameIndex)
    {
        if (Stage != PVPStage.Running) return;
        // The frame equal to MAX_FRAME_COUNT is still played, and the first one beyond it ends the
        // battle. Test mode has no limit.
        if (frameIndex <= PVPConst.MAX_FRAME_COUNT || ServerManager.IsTestMode) base.EnterFrame(frameIndex);
        else TimeOut();
        NotifyTimeUpdate(frameIndex);
    }

    public override bool Destroy()
    {
        // Needed when the map goes away in mid-battle; after a regular end StopFighting has
        // already removed the listeners.
        UnregisterEevent();
        return base.Destroy();
    }

    public override void OnDamageEvent(int damage, CCreature? caster, CCreature target, CImpact? impact, int skillId)
    {
        // The same hit counts for the dealer and for the victim, and a side that isn't a hero is
        // left out.
        if (caster is CPlayer dealer) StatisticsOf(dealer).CauseDamage += damage;
        if (target is CPlayer victim) StatisticsOf(victim).Sustain += damage;
    }

    public override void OnCauseCureEvent(int cure, CCreature caster, CCreature target, int skillId, CImpact? impact)
    {
        if (caster is CPlayer healer) StatisticsOf(healer).Cure += cure;
    }

    public override void LogPlayerPropChanged(CPlayer hero, CreatureProp prop, int newValue, int oldValue)
    {
        if (newValue != oldValue) Protocol.AddChange(Frame, hero, prop, oldValue, newValue);
    }

    public override void LogRandom(int value, int min, int max, int tag) => Protocol.AddDraw(Frame, value, min, max, tag);

    public void TimeOut()
    {
        // Must be set before GameEnd, which builds the result from it at once.
        isTimeOut = true;
        GameEnd(won: false);
    }

    static void NotifyTimeUpdate(int frameIndex)
    {
        var notice = new JSONObject(JSONObject.Type.OBJECT);
        // The frame that triggers the time-out is reported too, so the rest is kept from falling
        // below zero.
        notice.AddField("rest_time", Math.Max(PVPConst.MAX_BATTLE_TIME - frameIndex * EGameFSP.clientFrameScTime, 0));
        UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_rpg_update_rest_time, notice.ToString()!);
    }

    ref StatisticsData StatisticsOf(CPlayer hero)
    {
        var side = hero.getCampId() == CCreature.PlayerSide ? SelfStatisticsData : EnemeyStatisticsData;
        // Returns a reference into the dictionary, so that += on a field changes the stored entry,
        // and adds a default entry for a hero id not seen before. Use the reference at once:
        // adding another entry can make it stale.
        return ref CollectionsMarshal.GetValueRefOrAddDefault(side, hero.GetHeroID(), out _);
    }

    void OnPlayerDead(object? payload)
    {
        if (payload is not CPlayer dead) return;
        // One living hero on the dead one's side keeps the battle going. With three heroes, the
        // first two deaths return here, and the third finds nobody and ends it, as a win if the
        // dead hero wasn't on the player's side.
        foreach (var hero in CPlayerMgr.All(MapId))
            if (!hero.IsDie() && !hero.isEnemyCamp(dead)) return;
        GameEnd(won: dead.getCampId() != CCreature.PlayerSide);
    }

    /// <summary>A skipped battle has no result and no log file.</summary>
    void OnSkip(object? payload) => StopFighting(PVPStage.Skip);

    void GameEnd(bool won)
    {
        // The order matters: the result reads IsWinGame, and it is built after the fight has
        // stopped, so its health and energy values are the final ones.
        IsWinGame = won;
        StopFighting(PVPStage.ResultAnimation);
        BattleOutputJson = GetBriefBattleResult().ToJson();
        Protocol.PrintLog();
        CPlayerMgr.SetPlayerWin(won, active: true, MapId);
        CFrameTimeMgr.Instance.RegisterEvent(VictoryPoseTime, () => CPlayerMgr.SetPlayerWin(won, active: false, MapId));
        CFrameTimeMgr.Instance.RegisterEvent(PVPConst.MS_WIN_ANIM_DELAY, GameShotMgr.Instance.JumpToEnd);

        // Sent last, because a script may answer by leaving the battle or starting another.
        UtilFGNotifyLua.NotifyLua(EnumFGNotifyLuaKey.user, EnumFGNotifyLuaAction.action_pvp_battle_output, BattleOutputJson);
    }

    void StopFighting(PVPStage next)
    {
        // Comes first, so that a later death or skip can't end the battle a second time.
        UnregisterEevent();
        Stage = next;
        CPlayerMgr.PausePlayerAi(true, MapId);
        CPlayerMgr.StopPlayerAction();

        // The map takes no more steps, so a shot in the air would never arrive.
        foreach (var shot in CSkillObjectMgr.All(MapId))
            if (shot.IsFlySkill() || shot.IsFlyReach()) shot.Destory();
    }

    void UnregisterEevent()
    {
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.PlayerDead, OnPlayerDead, MapId);
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.SkipArena, OnSkip, MapId);
    }

    RPGBattleResult GetBriefBattleResult()
    {
        // A time-out is always a loss for the player's side, however much health each team has
        // left.
        var defeat = isTimeOut ? EnumRPGBattleResult.TimeOut : EnumRPGBattleResult.Defeated;
        var result = new RPGBattleResult
        {
            result = IsWinGame ? 1 : 0,
            result_type = (int)(IsWinGame ? EnumRPGBattleResult.Win : defeat),
            time = (int)(Frame * EGameFSP.clientFrameScTime),
            version_battle_numerical = PVPConst.NumericalBattleVersion,
            wave = 1,
        };
        // Dead heroes are listed as well, so both teams appear in full.
        foreach (var hero in CPlayerMgr.All(MapId))
        {
            var (cards, statuses) = hero.getCampId() == CCreature.PlayerSide
                ? (result.player, result.statistics.left)
                : (result.enemy, result.statistics.right);
            // A hero who neither dealt, took nor cured anything gets his default entry here. Two
            // heroes of one id on a side each report their shared totals, and only pos and the uid
            // tell them apart.
            var (harm, sustain, cure) = StatisticsOf(hero);
            int heroId = hero.GetHeroID(), seat = hero.GetBattleIndex();
            cards.Add(new() { energy = hero.GetEnergy(), hp = hero.GetHP(), id = (int)hero.GetId(), pos = seat, type_id = heroId });
            statuses.Add(new()
            {
                id = heroId, pos = seat, level = hero.m_level, star = hero.m_StarNum, force = hero.m_Force,
                harm = harm, sustain = sustain, cure = cure,
            });
        }
        return result;
    }
}
