using Client.Common;
using Client.Common.Timing;
using Client.Data;
using Client.Diagnostics;
using Engine;
using Engine.Lua;

namespace Client.App.Windows;

/// <summary>
/// The box after which only a new start helps. It opens once in a run, because later errors mostly follow from the first. Where the game's
/// files can be edited, every error in a script opens it, and it also tells the reason: file, line, and what is wrong there.
/// </summary>
static class FailureBox
{
    public const string Reload = "Error:action_err_reload";

    const int FailedText = 10101, LongestReason = 300;

    /// <summary>Also set while no run is under way: the scripts of the last one may still fail as they stop.</summary>
    static bool s_isShut = true;

    /// <summary>The players of a published game can't mend its files, and are only told what to do.</summary>
    static bool TellsReasons => !Const.IS_RELEASE && !Installation.IsPublished;

    /// <summary>
    /// Scripts send "system:action_failed" when the player can't go on, with the text's id as "err_code", and "system:action_script_error"
    /// for an error that they have caught and logged.
    /// </summary>
    public static void Init()
    {
        s_isShut = false;
        MsgManager.AddListener("system:action_failed", static param => Open((int)param.Number("err_code"), param["reason"] as string));
        MsgManager.AddListener("system:action_script_error", static param => Tell(param["reason"] as string));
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

    static void Tell(string? reason)
    {
        if (TellsReasons) Open(FailedText, reason);
    }

    /// <summary>Any code may have called the script that failed, so the box waits for the next frame.</summary>
    static void Hear(LogLine line)
    {
        if (!s_isShut && line.Error is LuaException error) Loom.QueueOnMainThread(() => Tell(error.Message));
    }
}
