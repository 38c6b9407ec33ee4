using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Engine;
using Engine.Lua;

namespace Client.App.Windows;

/// <summary>
/// The box after which only a new start helps. It opens once in a run, because later errors mostly follow from the first. An error opens it
/// if it may have cut off the way into a battle. Where the game's files can be edited, every error in a script does, and the box also tells
/// the reason: file, line, and what is wrong there.
/// </summary>
static class FailureBox
{
    public const string Reload = "Error:action_err_reload";

    const int FailedText = 10101, LongestReason = 300;

    /// <summary>Also set while no run is under way: the scripts of the last one may still fail as they stop.</summary>
    static bool s_isShut = true;

    static bool s_isCurtainClosed, s_isWaiting;

    /// <summary>How long a battle may go on loading after an error, in seconds. Most errors keep nobody from playing.</summary>
    internal static double Patience { get; set; } = 5;

    /// <summary>Whether the player looks at a picture until a battle has loaded.</summary>
    static bool IsBattleLoading => s_isCurtainClosed || ZorvGame.ClientInit.IsBattleLoading;

    /// <summary>The players of a published game can't mend its files, and are only told what to do.</summary>
    static bool TellsReasons => !Const.IS_RELEASE && !Installation.IsPublished;

    /// <summary>
    /// Scripts send "system:action_failed" when the player can't go on, with the text's id as "err_code"; "system:action_script_error" for
    /// an error that they have caught and logged; and "system:action_curtain" when they hide the way into a battle, and when they show it.
    /// </summary>
    public static void Init()
    {
        s_isShut = false;
        s_isCurtainClosed = false;
        s_isWaiting = false;
        MsgManager.AddListener("system:action_failed", static param => Open((int)param.Number("err_code"), param["reason"] as string));
        MsgManager.AddListener("system:action_script_error", static param => Tell(param["reason"] as string, isScript: true));
        MsgManager.AddListener("system:action_curtain", static param => s_isCurtainClosed = param["is_closed"] is true);
        Log.Written -= Hear;
        Log.Written += Hear;
    }

    public static void UnInit()
    {
        s_isShut = true;
        Log.Written -= Hear;
    }

    /// <param name="text">The id of the text that every player sees.</param>
    public static void Open(int text, string? reason)
    {
        if (s_isShut) return;
        s_isShut = true;
        ErrorCtl.Show(LoginModel.GetAccountErrLabel(text) + Reason(reason), Reload);
    }

    /// <summary>The beginning of a failure's own words, as a further line of a box. The log has all of them.</summary>
    public static string Reason(string? reason)
    {
        if (string.IsNullOrEmpty(reason) || !TellsReasons) return "";
        var words = Secrets.Masked(reason.Split(["\nstack traceback", "\n   at "], StringSplitOptions.None)[0]);
        return "\n" + (words.Length > LongestReason ? words[..LongestReason] + "…" : words);
    }

    static void Tell(string? reason, bool isScript)
    {
        if (isScript && TellsReasons) Open(FailedText, reason);
        else if (IsBattleLoading && !s_isWaiting)
        {
            s_isWaiting = true;
            Loom.QueueOnMainThread(() =>
            {
                s_isWaiting = false;
                if (IsBattleLoading) Open(FailedText, reason);
            }, Patience);
        }
    }

    /// <summary>Any code may have called what failed, so the box waits for the next frame.</summary>
    static void Hear(LogLine line)
    {
        if (!s_isShut && line is { IsFailure: true, Error: { } error })
            Loom.QueueOnMainThread(() => Tell(error.Message, error is LuaException));
    }
}
