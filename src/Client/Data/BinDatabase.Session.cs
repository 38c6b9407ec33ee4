using Client.App;
using Client.Common;
using Client.Common.Timing;
using Client.Diagnostics;
using Engine.Frames;

namespace Client.Data;

/// <summary>The session: the logged-in user and server, and synchronisation with the server's clock.</summary>
partial class BinDatabase
{
    const long NoSync = long.MaxValue;

    /// <summary>
    /// If the server's time is this many milliseconds ahead of ours, its clock was changed or the device slept, so syncing starts over.
    /// </summary>
    const long LostSync = 2000;

    /// <summary>A round trip longer than this many milliseconds can't be real, and is ignored.</summary>
    const long LongestTrip = 60_000;

    static int s_curr_sid;
    static int s_curr_uid;
    static bool s_login_over;

    /// <summary>Called after a sync with the server's time and the real time since start, both in milliseconds.</summary>
    public static Callback<long, long>? m_sync_precise_game_time_func { get; set; }
    public static long m_sync_precise_time { get; set; }
    public static long m_sync_precise_timestamp { get; set; }

    /// <summary>The shortest round trip so far, in milliseconds.</summary>
    public static long m_sync_precise_time_cost { get; set; } = NoSync;

    public static int ServerId
    {
        get => s_curr_sid;
        set => s_curr_sid = value;
    }

    public static int UserId
    {
        get => QuickLoginId ?? s_curr_uid;
        set => s_curr_uid = value;
    }

    /// <summary>Login and loading have finished.</summary>
    public static bool LoginOver
    {
        get => s_login_over;
        set => s_login_over = value;
    }

    /// <summary>
    /// In development builds, the quick-login user id from the settings, which is used until login has finished. Otherwise null.
    /// </summary>
    public static int? QuickLoginId =>
        Const.IS_RELEASE || s_login_over || !ConfigUtil.GetBoolField(ConfigType.USE_QUICK_LOGIN)
            ? null
            : ConfigUtil.GetIntField(ConfigType.QUICK_LOGIN_KEY);

    static void ClearSession()
    {
        s_curr_sid = -1;
        s_curr_uid = 0;
        s_login_over = false;
        ForgetSync();
    }

    static void ForgetSync()
    {
        m_sync_precise_time_cost = NoSync;
        m_sync_precise_game_time_func = null;
    }

    /// <summary>
    /// Whether an answer proves that the game clock has lost its sync, as it does while the device sleeps. The server wrote this time into
    /// the answer, so its own clock is at least as far, however slow the answer was.
    /// </summary>
    internal static bool IsBehind(long svr_time_us) => svr_time_us / 1000 - TimerManager.GameTimeMs >= LostSync;

    /// <summary>
    /// Sets the game clock from a response's timestamp if its round trip was the shortest so far, which makes it the most precise.
    /// </summary>
    public static void SyncGameTime(string command, long svr_time_us, long send_time_ms)
    {
        var now = TimerManager.AccUnixTime;
        var rtt = now - send_time_ms;
        if (rtt is < 0 or > LongestTrip) return; // the device's clock was set meanwhile
        var precise = svr_time_us / 1000 + rtt / 2;
        if (precise - TimerManager.GameTimeMs >= LostSync)
        {
            m_sync_precise_time_cost = NoSync;
            Debuger.LogRoutineError($"[BinDatabase]SyncGameTime:lost precise:{command},{precise}, {TimerManager.GameTimeMs}, {rtt}");
        }
        if (rtt >= m_sync_precise_time_cost) return;
        m_sync_precise_time_cost = rtt;
        TimerManager.SetGameTime(precise);
        m_sync_precise_time = precise;
        m_sync_precise_timestamp = (long)(Clock.RealTime * 1000);
        Debuger.LogRoutineWarning(
            $"[BinDatabase]SyncGameTime: command:{command}, cost_time:{rtt}, precise_time:{precise}, svr_time_us:{svr_time_us}, "
                + $"unix_time_ms:{now}");
        m_sync_precise_game_time_func.CallAll(precise, m_sync_precise_timestamp);
    }
}
