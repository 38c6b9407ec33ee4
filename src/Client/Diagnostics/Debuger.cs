namespace Client.Diagnostics;

/// The console logger of client and scripts.
static class Debuger
{
    const string Channel = "client";

    public static void Log(object? message) => Engine.Log.Info(Channel, $"{message}");

    public static void LogWarning(object? message) => Engine.Log.Warning(Channel, $"{message}");

    public static void LogError(object? message) => Engine.Log.Error(Channel, $"{message}");
}
