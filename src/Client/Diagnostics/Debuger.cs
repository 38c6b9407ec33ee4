using System.Globalization;
using System.Text;
using Engine;
using Engine.Frames;

namespace Client.Diagnostics;

/// <summary>The console logger of the client and scripts. Thread-safe.</summary>
static class Debuger
{
    const string Channel = "client";

    static readonly Lock s_fileGate = new();

    // Each of these flags suppresses the log lines of its level.
    public static bool s_log_close;
    public static bool s_logwarning_close;
    public static bool s_logerror_close;

    /// <summary>When false, lines go to "console.log" in the data folder in place of the console.</summary>
    public static bool s_log_console = true;

    public static void Log(object? message) => Write(s_log_close, message, Engine.Log.Info);

    public static void LogWarning(object? message) => Write(s_logwarning_close, message, Engine.Log.Warning);

    public static void LogError(object? message) =>
        Write(s_logerror_close, message, static (channel, text) => Engine.Log.Error(channel, text));

    /// <summary>Writes an error line that is part of a healthy run: listeners hear an error, the console shows none.</summary>
    internal static void LogRoutineError(object? message) => Write(s_logerror_close, message, Engine.Log.RoutineError);

    /// <summary>The same for a warning line.</summary>
    internal static void LogRoutineWarning(object? message) => Write(s_logwarning_close, message, Engine.Log.RoutineWarning);

    /// <summary>Appends a line to "console.log". If that fails, the line goes to the console.</summary>
    public static void SaveLog(object? message)
    {
        var line = string.Create(CultureInfo.InvariantCulture, $"[{(float)Clock.RealTime}]  {Secrets.MaskedForLog($"{message}")}");
        try
        {
            lock (s_fileGate)
                File.AppendAllBytes(Path.Combine(Folders.Data, "console.log"), Encoding.UTF8.GetBytes(line + Environment.NewLine));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Engine.Log.Info(Channel, line);
        }
    }

    static void Write(bool isClosed, object? message, Action<string, string> toConsole)
    {
        if (isClosed) return;
        if (s_log_console) toConsole(Channel, $"{message}");
        else SaveLog(message);
    }
}
