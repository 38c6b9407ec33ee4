namespace Client.Diagnostics;

/// <summary>The console logger of the client and scripts. Thread-safe.</summary>
static class Debuger
{
    const string Channel = "client";

    // Each of these flags suppresses the log lines of its level.
    public static bool s_log_close;
    public static bool s_logwarning_close;
    public static bool s_logerror_close;

    public static void Log(object? message)
    {
        if (!s_log_close) Engine.Log.Info(Channel, $"{message}");
    }

    public static void LogWarning(object? message)
    {
        if (!s_logwarning_close) Engine.Log.Warning(Channel, $"{message}");
    }

    public static void LogError(object? message)
    {
        if (!s_logerror_close) Engine.Log.Error(Channel, $"{message}");
    }

    /// <summary>Writes an error line that is part of a healthy run: listeners hear an error, the console shows none.</summary>
    internal static void LogRoutineError(object? message)
    {
        if (!s_logerror_close) Engine.Log.RoutineError(Channel, $"{message}");
    }
}
