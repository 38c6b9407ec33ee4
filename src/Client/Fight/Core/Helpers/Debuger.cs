using System.Globalization;
using Client.App;
using Engine;

namespace ZorvGame;

/// <summary>The fight game's tagged log lines. Without arguments, the format is written as it is and may contain braces.</summary>
static class Debuger
{
    const string Channel = "fight";

    static bool? s_enableLog;

    /// <summary>Follows the build's LOG_CLOSE until it is set.</summary>
    public static bool EnableLog
    {
        get => s_enableLog ?? !Const.LOG_CLOSE;
        set => s_enableLog = value;
    }

    public static void LogInfo(string tag, string format, params object?[] args)
    {
        if (EnableLog) Log.Info(Channel, $"LogType： Log [I]{tag}::{Format(format, args)}");
    }

    public static void LogError(string tag, string format, params object?[] args)
    {
        if (EnableLog) Log.Error(Channel, ErrorLine(tag, Format(format, args)));
    }

    /// <summary>An error line that a healthy run writes too, and that therefore counts as no failure.</summary>
    public static void LogRoutineError(string tag, string format, params object?[] args)
    {
        if (EnableLog) Log.RoutineError(Channel, ErrorLine(tag, Format(format, args)));
    }

    public static void LogWarning(string message)
    {
        if (EnableLog) Log.Warning(Channel, message);
    }

    static string ErrorLine(string tag, string message) => $"LogType： Error [E]{tag}::{message}";

    static string Format(string format, object?[] args) =>
        args.Length == 0 ? format : string.Format(CultureInfo.InvariantCulture, format, args);
}
