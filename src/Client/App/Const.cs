using System.Globalization;
using Client.Common;
using Client.Common.Files;
using Client.Common.Json;
using Client.Diagnostics;
using Client.Presentation.Quality;
using Client.Script;
using Engine;
using Engine.Content;
using Engine.Objects;
using Protocol;
using Protocol.Ciphers;

namespace Client.App;

/// <summary>
/// Process-wide build flags, initial addresses and switches. Scripts read and write nearly all of them. Main thread only. Values survive a
/// reload unless SetContent sets them again.
/// </summary>
static class Const
{
    public const string APP_NAME = "Quillarbet 2";
    public const int REQUEST_TIME_OUT = 15;
    public const int MAX_DEPTH = 10000;
    const string ConfigFile = "Config/game_config";

    static readonly Deployment s_deployment = Deployment.Current;
    static readonly Addresses s_addresses = s_deployment.Addresses;

    // ---- what kind of build this is

    public static bool IS_VERSION_NEW = true;
    public static bool IS_RELEASE = true;
    public static bool WITH_ENCRYPT = true;
    public static bool LOG_CLOSE;
    public static bool WRITE_PROTOCOL;
    public static bool IS_ASSETS_RELEASE = true;
    public static bool IS_EDITOR_ASSETS = true;
    public static bool useEditorBundle;
    public static bool IS_RES_VIEW;
    public static bool IS_EDITOR_LUA = true;
    public static bool IS_EDITOR_CSV = true;
    public static bool SHOW_LUA_LOG;

    /// <summary>Errors that were caught and turned into a result also go to the crash reporter.</summary>
    public static bool THROW_CATCHED_EXCEPTION = true;
    public static bool IS_LOCAL_ICON;
    public static bool IS_LOCAL_DOC;
    public static bool IS_IPAD;
    public static float CLIENT_VERSION = 1;
    public static string META_VERSION = "1.0";
    public static string APP_STORE_ID => s_deployment.StoreId;
    public static string APP_ID = s_deployment.StoreId;
    public static bool BetaHasRegist = true;
    public static string PackType = nameof(TEST_PACKAGE_TYPE.Alpha);
    public static bool isBVersion;

    // ---- start-up progress

    /// <summary>The build configuration has been applied.</summary>
    public static bool GAME_START;

    /// <summary>The developer start menu has been shown. It opens only once in a process.</summary>
    public static bool GAME_INIT_FINISH;
    public static bool IS_DOWNLOAD_FINISH;
    public static bool INIT_REQUEST_OVER;

    /// <summary>The main scene is loaded and the player is in it.</summary>
    public static bool IS_IN_GAME;
    public static int LoadingTimes;

    // ---- addresses

    public static string s_init_host = s_addresses.Game;
    public static int s_init_port = 27500;
    public static bool NET_SELECTION_OPEN = true;
    public static string s_server_url = s_addresses.Http + "/server?";
    public static string m_rank_url = s_addresses.Http + "/rank?";
    public static string s_static_url = s_addresses.Http + "/static?";
    public static string s_chat_url = s_addresses.Http + "/chat?";
    public static string s_translator_url = s_addresses.Translator + "/translate_a/t?client=a&ie=UTF-8&oe=UTF-8&multires=1";
    public static string s_blog_url = s_addresses.Blog;
    public static string SUPPORT_EMAIL_ADDRESS = s_addresses.Support;

    // ---- how the game runs

    public static int FrameRate = 30;
    public static bool NEED_DAYNIGHT;
    public static int AStarPathWeightValue = 4;
    public static bool AStarUseLineCheck = true;
    public static int GET_PARAM_LENGTH = 81960;
    public static int RELOAD_INTERVAL = 7200;
    public static int MAIL_NUM_PER_PAGE = 20;
    public static int LAYER_BASIC;

    /// <summary>The tag of objects that will be destroyed at the end of the frame.</summary>
    public static readonly Tag TagToDestroyed = new("ToDestroyed");

    // ---- for developers

    /// <summary>The frame rate was set by hand and must not be changed automatically.</summary>
    public static bool IsSetFrameRateManually;
    public static bool IS_PROFILER_MODE;
    public static bool PROFILE_REPORT;
    public static bool ShowDocId;
    public static bool ShowIconId;
    public static bool ForceShowCmp;
    public static bool SDK_DEBUG;
    public static bool TrackCoroutine;

    /// <summary>Forces a device performance level; -1 means no override.</summary>
    public static int DEVICE_TYPE_DEBUG = -1;
    public static bool IsLocalHostDebugModel;
    public static string s_local_debug_host = s_addresses.Debug;
    public static int s_local_debug_port = 16023;

    // ---- computed on first use

    static string S_BUGLY_APP_ID = "";
    static string S_BUGLY_APP_KEY = "";
    static long S_BUILD_VERSION_TIME;

    /// <summary>This client's application id for the crash reporter.</summary>
    public static string BUGLY_APP_ID
    {
        get
        {
            if (S_BUGLY_APP_ID != "") return S_BUGLY_APP_ID;
            var pro = false;
            SetBoolValue(new JSONObject(ZVUtil.GetBuildParamInfoStr()), ref pro, "is_bugly_pro");
            S_BUGLY_APP_ID = s_deployment.CrashReportIds[(IS_RELEASE ? "release" : "debug") + (pro ? " pro" : "")];
            return S_BUGLY_APP_ID;
        }
    }

    public static string BUGLY_APP_KEY
    {
        get
        {
            if (S_BUGLY_APP_KEY == "" && !IS_RELEASE) S_BUGLY_APP_KEY = s_deployment.CrashReportKey;
            return S_BUGLY_APP_KEY;
        }
    }

    /// <summary>The build time as Unix seconds plus eight hours. Code that displays it relies on that offset.</summary>
    public static long BUILD_VERSION_TIME
    {
        get
        {
            if (S_BUILD_VERSION_TIME != 0) return S_BUILD_VERSION_TIME;
            var text = CFileUtil.LoadDecryptString(Util.GetStreamingAssetsPath() + "config/build_time_config.txt");
            if (text == "") return 0;
            Debuger.LogRoutineError("RecordBuildTime:" + text[0]);
            S_BUILD_VERSION_TIME = long.Parse(text.Split('\n')[0], CultureInfo.InvariantCulture) + 28800;
            return S_BUILD_VERSION_TIME;
        }
    }

    /// <summary>Applies the build configuration file. Flags that it doesn't mention keep their values.</summary>
    public static void SetContent()
    {
        var asset = BuiltIn.Load<TextAsset>(ConfigFile);
        var config = new JSONObject(asset?.Text);
        var section = CryptCompress.DecryptString(CFileUtil.LoadDecryptString(Util.GetStreamingAssetsPath() + "config/game_config.txt"));
        // A release build has no such file.
        if (section is not (null or "") && Section(config, section) is { } build) SetBoolValue(build, ref IS_RELEASE, "IS_RELEASE");
        if (Section(config, "common") is { } common)
        {
            SetBoolValue(common, ref LOG_CLOSE, "LOG_CLOSE");
            SetBoolValue(common, ref WRITE_PROTOCOL, "WRITE_PROTOCOL");
            SetBoolValue(common, ref IS_ASSETS_RELEASE, "IS_ASSETS_RELEASE");
            SetBoolValue(common, ref IS_IPAD, "IS_IPAD");
            SetBoolValue(common, ref IS_EDITOR_ASSETS, "IS_EDITOR_ASSETS");
            SetBoolValue(common, ref IS_RES_VIEW, "IS_RES_VIEW");
            SetBoolValue(common, ref IS_EDITOR_LUA, "IS_EDITOR_LUA");
            SetBoolValue(common, ref IS_EDITOR_CSV, "IS_EDITOR_CSV");
            SetBoolValue(common, ref IS_LOCAL_ICON, "IS_LOCAL_ICON");
            SetBoolValue(common, ref IS_LOCAL_DOC, "IS_LOCAL_DOC");
            if (common["META_VERSION"] is { IsString: true } version) META_VERSION = version.str;
            else Log.Error("app", $"'{ConfigFile}' has no text 'META_VERSION' in 'common': it stays {META_VERSION}");
        }
        CLIENT_VERSION = VersionNumber(Host.Version);
        GAME_START = true;
        if (asset != null) BuiltIn.Unload(asset);
    }

    static JSONObject? Section(JSONObject config, string? name)
    {
        var section = config[name];
        if (section == null) Log.Error("app", $"'{ConfigFile}' has no section '{name}': its values stay as they are");
        return section;
    }

    /// <summary>Drops the last part of a version and parses the rest as a number: "2.10.5" gives 2.1.</summary>
    public static float VersionNumber(string version) =>
        float.Parse(version.AsSpan(0, version.LastIndexOf('.')), CultureInfo.InvariantCulture);

    public static void SetBoolValue(JSONObject json, ref bool value, string key)
    {
        if (json[key] is { } field) value = field.AsBool;
    }

    public static void SetAppID() => APP_ID = IS_RELEASE ? APP_STORE_ID : UrlReplaceModel.BACKSTAGE_SELECT switch
    {
        BACKSTAGE_SELECT_TYPE.dev => "20231009",
        BACKSTAGE_SELECT_TYPE.test => "20231010",
        BACKSTAGE_SELECT_TYPE.num => "20231011",
        BACKSTAGE_SELECT_TYPE.alpha_dev or BACKSTAGE_SELECT_TYPE.beta_dev or BACKSTAGE_SELECT_TYPE.art => "2022091900",
        BACKSTAGE_SELECT_TYPE.gamma_dev => "2023042705",
        BACKSTAGE_SELECT_TYPE.prod => "20231014",
        BACKSTAGE_SELECT_TYPE.sys => "2023042707",
        BACKSTAGE_SELECT_TYPE.dev2 => "20231012",
        BACKSTAGE_SELECT_TYPE.test2 => "20231013",
        BACKSTAGE_SELECT_TYPE.qat => "2023042708",
        _ => "2023042700",
    };

    public static void InitFrameRate() => FrameRate = DeviceManager.IsMediumLevel() || DeviceManager.IsHighLevel() ? 60 : 30;

    public static void SetPackType()
    {
        if (IS_RELEASE) PackType = (BetaHasRegist ? TEST_PACKAGE_TYPE.Beta : TEST_PACKAGE_TYPE.Alpha).ToString();
        isBVersion = PackType == nameof(TEST_PACKAGE_TYPE.Beta);
    }

    public static bool IsEnableABTest() => IS_RELEASE;

    public static bool IsBVersion() => false;

    public static bool IsEditorOnline() => false;
}
