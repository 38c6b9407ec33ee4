using Client.App;
using Client.Common.Timing;
using Client.Diagnostics;
using Engine;

namespace Client.Common.Files;

/// Turns failures of file operations into results.
static class FileGuard
{
    /// 0, or -1 after a failure.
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

    /// Tells the client of the two failures that a player can do something about.
    public static void Announce(Exception error)
    {
        string? action = error is UnauthorizedAccessException ? "file_unauthorized_error" : DiskFull.Caused(error) ? "action_disk_full" : null;
        if (action == null) return;
        var key = MsgHelper.Action("system", action);
        if (Host.IsMainThread) MsgManager.Broadcast(key);
        else Loom.QueueOnMainThread(() => MsgManager.Broadcast(key));
    }

    public static void Report(Exception error)
    {
        if (Const.THROW_CATCHED_EXCEPTION) CrashReportManager.AddException(error);
    }
}
