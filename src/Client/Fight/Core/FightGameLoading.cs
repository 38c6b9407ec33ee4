using System.Collections;
using Client.Resources;
using Client.Script;
using Engine.Content;
using Engine.Routines;

namespace ZorvGame;

/// <summary>The fight game's steps in the client's loading sequence, in their order.</summary>
static class FightGameLoading
{
    /// <summary>Reads the downloaded tables into a new registry.</summary>
    public static bool LoadConfigByStaticFile()
    {
        CsvMgr.DestroyInstance();
        CsvListResource.SetCsvList(CsvMgr.Instance.m_mapCSV);
        return CsvListResource.OnLoadedLogic(ZVUtil.GetRawStaticFile(CsvListResource.FileName));
    }

    /// <summary>
    /// Reads the tables from a bundle whose only text is their container. The client's loading sequence doesn't use this source.
    /// </summary>
    public static bool LoadConfigByAB()
    {
        if (new Load("fightgame", "fightgame%config%allcsvinfo.assetbundle", is_syn: true).assetBundle is not { } bundle) return false;
        CsvListResource.SetCsvList(CsvMgr.Instance.m_mapCSV);
        var isLoaded = bundle.LoadAll<TextAsset>() is [var container] && CsvListResource.OnLoadedLogic(container.Bytes);
        bundle.Unload(withObjects: true);
        return isLoaded;
    }

    /// <summary>
    /// Starts the fight game. After a reload its managers still exist, and only the resource list and the panels load again.
    /// </summary>
    public static void Start()
    {
        if (Client.Inst() is not { } host) return;
        ClientInit.InitListener();
        if (!Client.HasStarted)
        {
            host.Init();
            CameraMgr.Instance.SwitchCamera(isSLG: true);
            CameraMgr.Instance.SetAudioListenerEnable(false);
        }
        else host.m_gameinit!.LoadAgain();
    }

    /// <summary>If the game opens with a battle, waits until that battle is running and then shows it.</summary>
    public static IEnumerator WaitForStartTimeline()
    {
        if (Client.Inst() is not { needPlayStartTimeline: true } host) yield break;

        // A battle that fails to start returns to the city, which clears needPlayStartTimeline and so ends the wait.
        yield return Wait.Until(() => GameServerManager.Instance is { m_isRunning: true, Context.isBeignControl: true }
            || !host.needPlayStartTimeline);
        if (!host.needPlayStartTimeline) yield break;
        host.needPlayStartTimeline = false;
        CGlobalCommonMgr.SwitchGameScene(isSLG: false);
    }

    /// <summary>Pauses a battle that has begun while the loading window still covers it.</summary>
    public static void Pause() => GameServerManager.Instance.PauseOrResume(isPause: true, isForce: false);

    /// <summary>Lets that battle go on, once the window is gone.</summary>
    public static void Resume() => GameServerManager.Instance.PauseOrResume(isPause: false, isForce: false, PauseHolder.Unnamed);
}
