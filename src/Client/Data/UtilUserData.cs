using Client.App;

namespace Client.Data;

/// <summary>The current player and server, as sent with requests and behaviour logs. Scripts fill it in.</summary>
static class UtilUserData
{
    static int m_current_server = -1;
    static int m_current_kindom = -1;
    static int m_cur_scene;
    static int m_aid;
    static int m_uid;
    static bool m_has_ad;
    static string m_login_flag = "";

    /// <summary>The player's public IP address.</summary>
    public static string ip { get; set; } = "";

    /// <summary>The placement of the advertisement that brought the player.</summary>
    public static string placement { get; set; } = "";

    public static bool can_init_audience_network { get; set; } = true;
    public static bool can_init_google_ad { get; set; } = true;

    /// <summary>The login time on the server's clock, in milliseconds.</summary>
    public static long LoginTime { get; set; }

    public static long RaidId { get; set; }
    public static string? ChatScene { get; set; }

    /// <summary>JSON that goes out with every request.</summary>
    public static string? ExtraInfo { get; set; }

    public static string? SoctetIp { get; set; }

    public static void Init()
    {
        m_current_server = -1;
        m_current_kindom = -1;
        m_aid = 0;
        m_login_flag = "";
        ExtraInfo = null;
    }

    public static void SwitchServer(int id) => m_current_server = id;
    public static int GetServerId() => m_current_server;

    public static void SwitchKindom(int id) => m_current_kindom = id;
    public static int GetKindomId() => m_current_kindom;

    public static void SetAllianceId(int id) => m_aid = id;
    public static int GetAllianceId() => m_aid;

    public static void SetCurScene(int id) => m_cur_scene = id;
    public static int GetCurScene() => m_cur_scene;

    public static void SetUserId(int id) => m_uid = id;

    /// <summary>The user id. Before login, it is the id from the previous run.</summary>
    public static int GetUserId() => m_uid == 0 ? ConfigUtil.GetIntField(ConfigType.LastUid) : BinDatabase.QuickLoginId ?? m_uid;

    public static void SetAd(bool has) => m_has_ad = has;
    public static bool HasAd() => m_has_ad;

    public static void SetLoginFlag(string? flag) => m_login_flag = flag ?? "";
    public static string GetLoginFlag() => m_login_flag;
}
