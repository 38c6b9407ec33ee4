using System.Diagnostics;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Net;
using Client.Net.Http;
using Client.Presentation.Quality;
using Client.Presentation.Rendering;
using Client.Presentation.Sounds;
using Client.Resources;
using Client.Resources.Older;
using Client.Resources.Pools;
using Client.Services.Analytics;
using Client.Services.Consent;
using Client.UI.Framework;
using Client.UI.Framework.Older;
using Engine;
using Engine.Objects;

namespace Client.App;

/// <summary>Starts all managers in the order listed. Later ones depend on earlier ones; Teardown stops them. Main thread only.</summary>
static class Manager
{
    static readonly Dictionary<string, int> m_plugin_hash = [];
    static SceneObject? managerHelper;

    static readonly (string Name, Action Call)[] s_start =
    [
        ("ManagerHelper", static () => _ = Helper),
        ("LogManager", LogManager.Init),
        ("GamePlugin", GamePlugin.PluginRegister),
        ("PluginManager", PluginManager.Init),
        ("BinDatabase", BinDatabase.Init),
        ("Database", Database.Init),
        ("GameData", GameData.Init),
        ("DocmData", DocmData.Init),
        ("NetHttp", NetHttp.Init),
        ("NetSocketProtocol", NetSocketProtocol.Init),
        ("TimerManager", TimerManager.Init),
        ("ResourceManager", ResourceManager.Init),
        ("ResMgr", ResMgr.Init),
        ("PostProcessingManager", PostProcessingManager.Init),
        ("DeviceManager", DeviceManager.Init),
        ("ZVUIManager", static () => ZVUIManager.Init(null)),
        ("SvrMetaManager", SvrMetaManager.Init),
        ("Plugins", PluginRegister),
        ("UrlReplaceModel", UrlReplaceModel.Init),
        ("UDPSender", UDPSender.Init),
        ("CrashReportAgentManager", CrashReportAgentManager.Init),
        ("CrashReportManager", CrashReportManager.Init),
        ("SoundManager", SoundManager.Init),
        ("ProxyDeepLinkManager", ProxyDeepLinkManager.Init),
        ("Loom", Loom.Initialize),
    ];

    // For scripts that need only some of the managers.

    static readonly (string Name, Action Call)[] s_smallStart =
    [
        ("ManagerHelper", static () => _ = Helper),
        ("GamePlugin", GamePlugin.PluginRegister),
        ("PluginManager", PluginManager.Init),
        ("TimerManager", TimerManager.Init),
        ("ResourceManager", ResourceManager.Init),
        ("WindowManager", WindowManager.Init),
        ("MusicManager", MusicManager.Init),
        ("Plugins", PluginRegister),
        ("UrlReplaceModel", UrlReplaceModel.Init),
        ("UDPSender", UDPSender.Init),
        ("CrashReportAgentManager", CrashReportAgentManager.Init),
        ("CrashReportManager", CrashReportManager.Init),
    ];

    static readonly (string Name, Action Call)[] s_smallStop =
    [
        ("Atlases", ResMgr.UnInitAtlas),
        ("MsgManager", MsgManager.UnInit),
        ("TimerManager", TimerManager.UnInit),
        ("UrlReplaceModel", UrlReplaceModel.UnInit),
        ("WindowManager", WindowManager.UnInit),
        ("ResourceManager", ResourceManager.UnInit),
        ("AssetUpdateManager", AssetUpdateManager.UnInit),
        ("PluginManager", PluginManager.UnInit),
        ("StatAdjust", StatAdjust.UnInit),
        ("MaxSDKUtil", MaxSDKUtil.UnInit),
        ("ManagerHelper", DestroyHelper),
        ("Plugins", ForgetPlugins),
        ("Assets", BuiltIn.UnloadUnused),
        ("Memory", GC.Collect),
    ];

    /// <summary>The scene object that hosts the managers which need per-frame callbacks. Null until the managers start.</summary>
    public static SceneObject? GetManagerObj() => managerHelper;

    /// <summary>The scene object that hosts the managers' components, created on first use.</summary>
    public static SceneObject Helper
    {
        get
        {
            if (managerHelper == null) managerHelper = new SceneObject("ManagerHelper") { SurvivesSceneSwitch = true };
            return managerHelper;
        }
    }

    internal static void DestroyHelper()
    {
        if (managerHelper != null) managerHelper.DestroyNow();
        managerHelper = null;
    }

    public static void Init() => Start(s_start);

    public static void UnInit() => Teardown.StopManagers();

    public static void ManagerInit() => Start(s_smallStart);

    public static void ManagerUnInit() => Teardown.Stop(s_smallStop);

    static void Start((string Name, Action Call)[] steps)
    {
        foreach (var (name, call) in steps)
        {
            var start = Stopwatch.GetTimestamp();
            try
            {
                call();
            }
            catch (Exception e)
            {
                throw new InvalidOperationException($"{name} failed to start: {e.Message}", e);
            }
            Log.Info("start", $"{name} {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0.0} ms");
        }
    }

    /// <summary>Records a plugin to register. The type is an EnumPluginType value. Registering a name again replaces its type.</summary>
    public static void RegistPlugin(string plugin, int type)
    {
        if (m_plugin_hash.Remove(plugin)) Log.Error("app", $"[plugin: {plugin} is exist!!");
        m_plugin_hash.Add(plugin, type);
    }

    internal static void ForgetPlugins() => m_plugin_hash.Clear();

    public static void PluginRegister()
    {
        foreach (var (name, type) in m_plugin_hash) PluginManager.RegistPlugin(name, type);
    }

    /// <summary>Does nothing. It exists because scripts still call it.</summary>
    public static void ResetLua() { }
}
