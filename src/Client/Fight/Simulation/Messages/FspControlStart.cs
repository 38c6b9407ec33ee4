namespace ZorvGame;

/// <summary>Sent by a map whose scene has loaded: from now on, frames step the map.</summary>
sealed class FspControlStart() : NetMessage(FspGameKey.FspControlStart)
{
    public long? m_mapId;

    public static NetMessage CreateMessage() => new FspControlStart();

    public override bool FromByte(JGameStream stream) => true;

    public override bool OnRecv()
    {
        if (CMapMgr.Get(m_mapId) is not { } map) return true;
        map.ServerManager.Context.isBeignControl = true;
        map.InitCombat();
        BattleOutput.Panels.OnStartGame();

        var host = Client.Inst();
        if (host?.m_gameinit?.LoadingType != FGLoadingType.None) BattleOutput.Views.FadeOutMask();
        if (map.GetSceneMt() is { } scene) BattleOutput.Views.SetBgm(scene, play: true);
        ExpeditionMgr.OnEnterFightGame(m_mapId);
        if (host is { isTestMode: true } && GameArchiveMgr.Instance.LoadCount == 0) GameArchiveMgr.Instance.AddLoadCount();
        EditClient.Instance?.OnMapLoaded();
        return true;
    }
}
