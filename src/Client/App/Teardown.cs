using System.Collections;
using BTGuide;
using Client.App.Windows;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Net;
using Client.Net.Connections;
using Client.Net.Older;
using Client.Presentation.Rendering;
using Client.Presentation.Sounds;
using Client.Resources;
using Client.Resources.Older;
using Client.Resources.Packs;
using Client.Resources.Pools;
using Client.Script;
using Client.Services.Analytics;
using Client.Services.Consent;
using Client.Story.Graph;
using Client.UI.Facade;
using Client.UI.Framework;
using Client.UI.Framework.Motions;
using Client.UI.Framework.Older;
using Client.UI.Widgets;
using Client.UI.Widgets.Lists.Animations;
using Client.UI.Widgets.Texts;
using Client.WorldMap.Cells;
using Engine;
using Engine.Drawing;
using Engine.Routines;
using Engine.Scenes;
using ZorvGame;

namespace Client.App;

/// <summary>
/// Ends the client, so that it can start again in the same process. All that mustn't outlive a reload has a line here. Main thread only.
/// </summary>
static class Teardown
{
    /// <summary>
    /// All that a reload ends, from top to bottom. This takes until the end of the next frame. Meanwhile the scripts are still called, and
    /// the server still answers. So what they can set again ends twice.
    /// </summary>
    public static IEnumerator Run()
    {
        Stop(
        [
            ("FailureBox", FailureBox.UnInit),              // what fails as the client ends is no reason for a box
            ("Loading", LoadingCtl.Abandon),
            ("ReloadBackground", ZVUINew.AddReloadBackground),
            ("FightGame", CGlobalCommonMgr.OnReload),       // the next start tears its battle down, in CheckReload
            ("BinDatabase", BinDatabase.UnInit),
            ("LoginTime", ForgetLoginTime),
            ("ScriptCallbacks", ModelReload.LuaReferenceRelease),
        ]);
        if (Scene.Find("Game")?.Get<LuaManager>() is { } scripts)
        {
            Stop(
            [
                ("Scripts", scripts.UnInit),
                ("WindowManager", WindowManager.UnInit),
                // Or the windows and the story's buttons would lie over the reload's picture for a moment.
                ("ZVUIManager", ZVUIManager.UnInit),
                ("StoryGameMgr", StoryGameMgr.Hide),
            ]);
            yield return null;
            scripts.LuaDispose();
            scripts.DestroyNow();
        }
        yield return aciton_handle_reload();
    }

    static IEnumerator aciton_handle_reload()
    {
        yield return Wait.EndOfFrame;
        Stop(
        [
            ("KeptObjects", ShowKeptObjects),
            ("ScriptCallbacks", ModelReload.LuaReferenceRelease),
            ("ConfigUtil", ConfigUtil.Init),
            ("Manager", StopManagers),
            ("ZVMapUtil", ZVMapUtil.UnInit),
            ("UtilUserData", UtilUserData.Init),
            ("LoginTime", ForgetLoginTime),
            ("FightEvents", static () => FG_EventSystemMgr.Instance.Reset()),
            ("GoogleAssetMgr", GoogleAssetMgr.OnReload),
        ]);
        Scene.Find("LogManager")?.DestroyNow();
        Scene.Find("reward_root")?.DestroyNow();
    }

    /// <summary>Stops all managers, and forgets what other classes keep. The managers' order isn't that of their start reversed.</summary>
    public static void StopManagers() => Stop(
    [
        ("ProxyDeepLinkManager", ProxyDeepLinkManager.UnInit),
        ("BinDatabase", BinDatabase.UnInit),
        ("Database", Database.UnInit),
        ("MsgManager", MsgManager.UnInit),
        ("TimerManager", TimerManager.UnInit),
        ("UrlReplaceModel", UrlReplaceModel.UnInit),
        ("NetSocketProtocol", NetSocketProtocol.UnInit),
        ("TCPConnection", TCPConnection.DisconnectAll),
        ("NetSocket", NetSocket.UnInitAll),
        ("ZVUIManager", ZVUIManager.UnInit),
        ("ZVUIReward", ZVUIReward.UnInit),
        ("ZVUITextAutoSize", ZVUITextAutoSize.UnInit),
        ("ListCurves", ZVUIListViewAnimDefault.UnInit),
        ("FlightCurve", ZVCurveMove.UnInit),
        ("Materials", ZVUINew.ForgetMaterials),
        ("Misses", ZVUINew.ForgetMisses),
        ("RayHits", static () => Array.Clear(ZVUINew._raycastHits)),
        ("OlderRayHits", static () => Array.Clear(ZVUI._raycastHits)),
        ("ResourceManager", ResourceManager.UnInit),
        ("Atlases", ResMgr.UnInitAtlas),
        ("ResMgr", ResMgr.UnInit),
        ("AssetUpdateManager", AssetUpdateManager.UnInit),
        ("PluginManager", PluginManager.UnInit),
        ("SoundManager", SoundManager.UnInit),
        ("StatAdjust", StatAdjust.UnInit),
        ("MaxSDKUtil", MaxSDKUtil.UnInit),
        ("StoryGameMgr", StoryGameMgr.UnInit),
        ("Guides", GuideHooks.UnInit),
        ("OutBlurTex", OutBlurTex.UnInit),
        ("ZVUITextureIndex", ZVUITextureIndex.UnInit),
        ("LogManager", LogManager.UnInit),
        ("CrashReportAgentManager", CrashReportAgentManager.UnInit),
        ("CrashReportManager", CrashReportManager.UnInit),
        ("ManagerHelper", Manager.DestroyHelper),
        ("Plugins", Manager.ForgetPlugins),
        ("Memory", GC.Collect),
    ]);

    /// <summary>
    /// A step that fails is logged, and the others still run, because a half-stopped client can neither be played nor reloaded.
    /// </summary>
    internal static void Stop((string Name, Action Call)[] steps)
    {
        foreach (var (name, call) in steps)
        {
            try
            {
                call();
            }
            catch (Exception e)
            {
                Log.Error("app", $"{name} failed to stop", e);
            }
        }
    }

    static void ForgetLoginTime() => UtilUserData.LoginTime = 0;

    /// <summary>Shows what the old scripts may have hidden and the next run needs: both cameras, the UI's root and its layers.</summary>
    static void ShowKeptObjects()
    {
        foreach (var camera in (ReadOnlySpan<Camera?>)[URPBaseCamera.GetInstance()?.GetCamera(), ZVUIManager.uiCamera])
        {
            camera?.Enabled = true;
            for (var link = camera?.Transform; link != null; link = link.Parent) link.SceneObject.Active = true;
        }
        foreach (var layer in ZVUIManager.GetAllLayerTrans()) layer.SceneObject.Active = true;
    }
}
