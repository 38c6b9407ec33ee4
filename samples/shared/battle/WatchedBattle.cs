using Client.App;
using Client.Data;
using ZorvGame;

namespace Samples;

/// <summary>
/// Starts the fight game with its real views, plain panels and no cutscenes: for the scene "views", tests and benchmarks.
/// </summary>
static class WatchedBattle
{
    /// <summary>
    /// Call it once the assets are up to date and the object "FightGame" exists. Battles can start when ClientInit.IsLoading is false.
    /// </summary>
    public static PlainBattle Create()
    {
        FightGameLoading.LoadConfigByStaticFile();
        BinDatabase.LoginOver = true;
        Const.IS_DOWNLOAD_FINISH = true;
        LayoutMgr.m_dicGameCreateMoudle.Clear();
        FightGameLoading.Start();
        FG_EventSystemMgr.Instance.RemoveListener(FG_GameEvent.PlayTimeline, TimelineManager.Instance.PlayTimeLine);
        var battle = ZorvGame.Client.Inst()!.SceneObject.Add<PlainBattle>();
        BattleOutput.Panels = battle.Panels;
        return battle;
    }

    /// <summary>Requests a battle as the scripts do.</summary>
    public static void Start(StartGamePara request)
    {
        CGlobalCommonMgr.SwitchGameScene(isSLG: false);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, request);
    }

    /// <summary>The views go in the next frame step.</summary>
    public static void Leave() => CGlobalCommonMgr.SwitchGameScene(isSLG: true);
}
