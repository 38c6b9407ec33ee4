using Client.App;
using Client.Common.Timing;
using Client.Diagnostics;
using Engine;

namespace Client.Common.Files;

/// <summary>Turns failures of file operations into results.</summary>
static class FileGuard
{
    static bool s_isTelling;

    /// <summary>0, or -1 after a failure.</summary>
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

    /// <summary>Tells the client of the two failures that a player can do something about.</summary>
    public static void Announce(Exception error)
    {
        string? action = error is UnauthorizedAccessException ? "file_unauthorized_error" : DiskFull.Caused(error) ? "action_disk_full" : null;
        if (action == null) return;
        if (Host.IsMainThread) Tell(action);
        else Loom.QueueOnMainThread(() => Tell(action));
    }

    /// <summary>Who hears of a full disk may write to it, too: that isn't told again. Nor does a handler's error change a result.</summary>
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
