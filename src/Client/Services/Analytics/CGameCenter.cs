/*
 * Passes sign-in, leaderboard, achievement and score requests to the platform's game service and
 * logs the answers. LogIn clears the sign-in state, and its callback sets it later, so callers
 * poll IsLogInDone instead of relying on the returned true. OpenLeaderBoard authenticates by the
 * same path but leaves that state alone. A change of user is found by comparing the current id
 * with the one last remembered.
 */
using Client.Services.Outside;
using Engine;

namespace Client.Services.Analytics;

/// <summary>
/// The platform's leaderboard and achievements. Requests return true at once; their outcome is only logged. Main thread only.
/// </summary>
static class CGameCenter
{
    const string m_leaderboard_id = "Velt72";

    static bool m_is_authencated, m_app_starting = true;
    static string m_last_user = "";

    static IGameCenter Service => OutsideServices.Current.GameCenter;

    public static bool LogIn()
    {
        // Both flags are reset before the request, so that an answer can't be overwritten, however
        // early it comes.
        m_app_starting = true;
        m_is_authencated = false;
        return Authenticate(static isGood =>
        {
            m_is_authencated = true;
            if (isGood) Tell("local user id:" + GetLocalUser());
        });
    }

    /// <summary>Whether LogIn has been answered, with or without success.</summary>
    public static bool IsLogInDone() => m_is_authencated;

    /// <summary>
    /// Without a user the id is empty, so a logout after a remembered login counts as a change.
    /// </summary>
    public static string GetLocalUser() => Service.LocalUser?.Id ?? "";

    /// <summary>The first call after LogIn only remembers the user.</summary>
    public static bool IsUserChanged()
    {
        if (m_app_starting) SetLastUser();
        m_app_starting = false;
        // The new id isn't stored here: with "A" remembered and "B" logged in, the result stays
        // true until SetLastUser is called.
        return GetLocalUser() != m_last_user;
    }

    public static void SetLastUser() => m_last_user = GetLocalUser();

    public static bool OpenLeaderBoard() => Authenticate(static isGood =>
    {
        if (isGood) Service.ShowLeaderboard();
    });

    /// <summary>Returns false if nobody is logged in.</summary>
    public static bool OpenAchievement()
    {
        if (Service.LocalUser is not { IsAuthenticated: true }) return false;
        Service.ShowAchievements();
        return true;
    }

    public static bool FinishAchievement(string? id)
    {
        Service.ReportProgress(id, 100, isGood => Tell($"finish achievement {id} {Word(isGood)}"));
        return true;
    }

    public static bool ReportScore(long score)
    {
        Service.ReportScore(m_leaderboard_id, score, isGood =>
        {
            if (!isGood) Tell("report score fail");
            Tell($"report score {score} of {m_leaderboard_id} {Word(isGood)}");
        });
        return true;
    }

    public static bool ResetAchiement() => true;

    static bool Authenticate(Action<bool> then)
    {
        Service.Authenticate(error =>
        {
            Tell("Authenticate " + Word(error == null));
            then(error == null);
        });
        return true;
    }

    static string Word(bool isGood) => isGood ? "ok" : "fail";

    static void Tell(string text) => Log.Info("game center", text);
}
