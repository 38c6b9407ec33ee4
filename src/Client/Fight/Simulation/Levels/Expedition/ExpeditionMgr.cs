namespace ZorvGame;

/// <summary>Switches the expedition mode, whose monsters come from tables of their own and whose damage depends on battle levels.</summary>
static class ExpeditionMgr
{
    static bool isRunning;

    public static bool IsRunning() => isRunning;

    /// <summary>Call it before the battle starts.</summary>
    public static void Start(int strengthId, int displayId, int battleLevel, int forceLimit)
    {
        isRunning = true;
        ExpeditionInfo.StrengthID = strengthId;
        ExpeditionInfo.StrengthIDReal = displayId;
        ExpeditionInfo.ForceLimit = forceLimit;
        ExpeditionInfo.InitSelfBattleLV(battleLevel);
    }

    public static void Reset()
    {
        if (!isRunning) return;
        isRunning = false;
        ExpeditionInfo.Reset();
        Combat.SetExtraResultFunction(null);
    }

    /// <summary>Places the expedition's monsters. A map whose own id has strength rows turns the mode on by itself.</summary>
    public static void OnMapLoaded(long? mapId)
    {
        if (ExpeditionConfigHelper.GetExpeditionStrengthData(ExpeditionInfo.GetStrengthID(mapId)) is not { } rows) return;
        foreach (var row in rows) ExpeditionMonsterFactory.CreateMonsterWithMapStrengthData(row, mapId);
        Start(ExpeditionInfo.GetStrengthID(), ExpeditionInfo.StrengthIDReal, ExpeditionInfo.SelfBattleLV, ExpeditionInfo.ForceLimit);
    }

    public static void OnEnterFightGame(long? mapId)
    {
        if (isRunning && !CGlobalCommonMgr.IsOnlyFightGame()) Combat.SetExtraResultFunction(ExpeditionInfo.ExtraResultFunction, mapId);
    }

    /// <summary>The stage's title; null outside expeditions.</summary>
    public static string? GetExpeditionStageText() =>
        ExpeditionInfo.StrengthIDReal == 0 ? null : FGDocmData.GetLabel("doc_expedition_stage", "title", ExpeditionInfo.StrengthIDReal);
}
