using System.Collections;
using Client.App;
using Client.Data;
using Client.Net;
using Client.Resources;
using Client.Resources.Pools;
using Client.UI.Framework;
using Client.UI.Framework.Styles;
using Engine;
using Engine.Routines;
using Protocol.Frames;

namespace Samples;

/// <summary>Brings the client's assets up to date as the loading window does, for scenes and tests that run without that window.</summary>
static class AssetUpdate
{
    /// <summary>Asks the game server for its meta, then runs both stages. If the server doesn't answer, the program quits with 1.</summary>
    public static IEnumerator Run()
    {
        yield return FetchMeta();
        yield return Stages();
    }

    /// <summary>Waits for the server's meta, which the request "init" asks for, and runs both stages.</summary>
    public static IEnumerator Stages()
    {
        yield return Wait.Until(HasMeta);
        BeginPackages();
        yield return Wait.Until(AssetUpdateManager.IsFinishedBaseUpdate);
        BeginBaseFiles();
        yield return Wait.Until(AssetUpdateManager.IsFinishedBaseUpdate);
    }

    /// <summary>The meta comes with the answer to "init".</summary>
    public static IEnumerator FetchMeta()
    {
        var isAnswered = false;
        var request = new NetReq("init", (int)PackageType.CLIENT__LOGIN_REQ, 0);
        request.m_suc_callback = _ => isAnswered = true;
        request.m_fail_callback = _ =>
        {
            Log.Error("scene", "This scene needs the sample server, which didn't send its list of packages: ./run.sh starts one");
            Host.Quit(1);
        };
        NetSocketProtocol.Connect(false, Const.s_local_debug_host, Const.s_local_debug_port);
        NetSocketProtocol.AddRequest(request);
        yield return Wait.Until(() => isAnswered && HasMeta());
    }

    /// <summary>Loads fonts, atlases and emoji, and lets single files arrive, which they do only after the login.</summary>
    public static void LoadLooks()
    {
        BaseBundleMgr.InitData();
        ResMgr.InitAtlas();
        ZVUITextureIndex.Init();
        ZVUITextImgProvider.Init();
        BinDatabase.LoginOver = true;
    }

    static bool HasMeta() => SvrMetaManager.GetMetaData().IsTable;

    /// <summary>The first stage: the archives of the packages that have changed.</summary>
    public static void BeginPackages()
    {
        AssetUpdateManager.Init();
        AssetUpdateManager.LoadMeta();
    }

    /// <summary>The second stage: the single files that are needed from the start.</summary>
    public static void BeginBaseFiles()
    {
        AssetUpdateManager.InitDownLoadSize();
        AssetUpdateManager.UpdatePkgVersion();
        AssetUpdateManager.CheckBaseFile([]);
    }
}
