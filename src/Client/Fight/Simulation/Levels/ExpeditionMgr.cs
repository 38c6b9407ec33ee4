namespace ZorvGame;

/// <summary>The expedition mode, whose monsters come from tables of their own.</summary>
static class ExpeditionMgr
{
    /// <summary>The battle level of the player's side.</summary>
    public static int SelfBattleLV => 0;

    public static void OnMapLoaded(long? mapId) { }

    public static void OnEnterFightGame(long? mapId) { }
}
