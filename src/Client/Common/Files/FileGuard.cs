using Client.App;
using Client.Common.Timing;
using Client.Diagnostics.Crashes;
using Engine;

namespace Client.Common.Files;

/// <summary>Turns exceptions of file operations into result codes.</summary>
static class FileGuard
{
    static bool s_isTelling;

    /// <summary>Runs the operation. Returns 0 on success and -1 if it threw.</summary>
    public static int Run(Action act)
    {
        try
        {
            act();
            return 0;
        }
        catch (Exception error)
        {
            Announce(error);
            Report(error);
            return -1;
        }
    }

    /// <summary>
    /// Like Run, for logs and whatever else the player doesn't miss: he isn't told of a failure, and it reports
    /// nothing, since a report is a file too.
    /// </summary>
    public static int RunForLog(Action act)
    {
        try
        {
            act();
            return 0;
        }
        catch (Exception error)
        {
            Log.Warning("files", $"A log can't be written: {error.Message}");
            return -1;
        }
    }

    /// <summary>Broadcasts a message for the two failures that a player can fix: a full disk and missing permissions.</summary>
    public static void Announce(Exception error)
    {
        string action;
        if (NoAccess.Caused(error)) action = "file_unauthorized_error";
        else if (DiskFull.Caused(error)) action = "action_disk_full";
        else return;
        if (Host.IsMainThread) Tell(action);
        else Loom.QueueOnMainThread(() => Tell(action));
    }

    /// <summary>
    /// Broadcasts the failure. It is not re-entrant, because a handler may write to the full disk too. Handler exceptions are only logged.
    /// </summary>
    static void Tell(string action)
    {
        if (s_isTelling) return;
        s_isTelling = true;
        try
        {
            MsgManager.Broadcast(MsgHelper.Action("system", action));
        }
        catch (Exception error)
        {
            Log.Error("files", $"A handler of the message system:{action} failed", error);
        }
        finally
        {
            s_isTelling = false;
        }
    }

    public static void Report(Exception error)
    {
        if (Const.THROW_CATCHED_EXCEPTION) CrashReportManager.AddException(error);
    }
}
