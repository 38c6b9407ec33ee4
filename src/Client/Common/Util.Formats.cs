using System.Globalization;
using System.Numerics;
using System.Security.Cryptography;
using Client.Diagnostics;
using Engine.Frames;

namespace Client.Common;

/// <summary>
/// Helpers for the client and scripts, split into files by topic. This file formats times and numbers. Unix
/// times are in seconds and shown in UTC.
/// </summary>
static partial class Util
{
    static double time;    // real time of the last ShowDeltaTime call
    static int timeIdx;

    public static string TimeFormat(int number) => number.ToString("00");

    /// <summary>Formats seconds as hours, minutes and seconds: 90061 gives "25:01:01".</summary>
    public static string SecToHMS(int sec) => $"{SecToHM(sec)}:{TimeFormat(Math.Max(sec, 0) % 60)}";

    public static string SecToHM(int sec)
    {
        var minutes = Math.Max(sec, 0) / 60;
        return $"{TimeFormat(minutes / 60)}:{TimeFormat(minutes % 60)}";
    }

    /// <summary>Formats seconds, omitting zero days and hours: 3725 gives "01:02:05", 86705 gives "1d 05:05".</summary>
    public static string SecToDHMS(long sec)
    {
        var (days, hours, minutes, seconds) = Split(Math.Max(sec, 0));
        return (days > 0 ? $"{days}d " : "") + (hours > 0 ? $"{hours:00}:" : "") + $"{minutes:00}:{seconds:00}";
    }

    /// <summary>Formats seconds with unit letters: 3725 gives "1h2m5s".</summary>
    public static string SecToString(long sec)
    {
        if (sec < 1) return "0s";
        var (days, hours, minutes, seconds) = Split(sec);
        return (days > 0 ? $"{days}d" : "") + (hours > 0 ? $"{hours}h" : "") + (minutes > 0 ? $"{minutes}m" : "")
            + (seconds > 0 ? $"{seconds}s" : "");
    }

    static (long Days, long Hours, long Minutes, long Seconds) Split(long sec) => (sec / 86400, sec / 3600 % 24, sec / 60 % 60, sec % 60);

    public static DateTime UnixTimeToDateTime(long sec) => DateTime.UnixEpoch.AddSeconds(sec);

    public static string SecToYMDHMS(long sec) => Format(sec, "MM/dd/yyyy HH:mm:ss");
    public static string SecTo24HM(long sec) => Format(sec, "HH:mm");
    public static string SecTo24HMS(long sec) => Format(sec, "HH:mm:ss");
    public static string GetHourTime(long sec) => Format(sec, "HH:mm");
    public static string GetMonthDayTimeTelve(long sec) => Format(sec, "MMM dd,hh:mm tt");
    public static string GetMonthDayTime(long sec) => Format(sec, "MM-dd HH:mm:ss");
    public static string GetYearMonthDayTime(long sec) => Format(sec, "yyyy.MM.dd HH:mm:ss");
    public static string GetFormatTime(long sec) => Format(sec, "yyyy-MM-dd hh:mm tt");
    public static string GetTimeString(long sec) => Format(sec, "MMMM dd,HH:mm tt");

    static string Format(long sec, string pattern) => UnixTimeToDateTime(sec).ToString(pattern, CultureInfo.InvariantCulture);

    /// <summary>Abbreviates a number: 1234 with 2 decimals gives "1.23k". Values from 1e15 up give "999.99t".</summary>
    public static string LongValueToString(long cur_value, int point_length)
    {
        if (cur_value < 1000) return cur_value.ToString();
        float value = cur_value;
        if (value >= 1e15f) return "999.99t";
        var (unit, suffix) = cur_value switch
        {
            <= 999_999 => (1e3f, "k"),
            <= 999_999_999 => (1e6f, "m"),
            _ when value < 1e12f => (1e9f, "b"),
            _ => (1e12f, "t"),
        };
        var pattern = point_length > 0 ? "." + new string('#', Math.Min(point_length, 20)) : "";
        return (value / unit).ToString(pattern, CultureInfo.InvariantCulture) + suffix;
    }

    public static string LongValueToCommaString(long val) => val.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>Rounds each component. Midpoints round to even.</summary>
    public static Vector3 Round(Vector3 vector) => Vector3.Round(vector);

    /// <summary>A random integer from min to max, both included.</summary>
    public static int RandomRange(int min, int max) => (int)Random.Shared.NextInt64(Math.Min(min, max), Math.Max(min, max) + 1L);

    public static long Max(long[] values) => values.Length == 0 ? long.MinValue : values.Max();
    public static long Min(long[] values) => values.Length == 0 ? long.MaxValue : values.Min();

    public static string GetMd5(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    /// <summary>Formats a value for an object name. Names carry short values for scripts in brackets: "[12][gold]".</summary>
    public static string AddParam(object? val) => val == null ? "" : $"[{val}]";

    public static string AddParamList(List<object?>? list) => string.Concat((list ?? []).Select(AddParam));

    public static List<string> GetParamList(string? name)
    {
        var values = new List<string>();
        var start = 0;
        for (var index = 0; index < name?.Length; index++)
        {
            if (name[index] == '[') start = index + 1;
            else if (name[index] == ']' && index > start) values.Add(name[start..index]);
        }
        return values;
    }

    /// <summary>
    /// Logs and returns the seconds since the last call. Log lines are numbered: a non-zero index sets the
    /// number, and init resets number and time.
    /// </summary>
    public static float ShowDeltaTime(int index, bool init)
    {
        if (index != 0) timeIdx = index;
        if (init)
        {
            time = 0;
            timeIdx = 0;
        }
        var delta_time = (float)(Clock.RealTime - time);
        Debuger.Log($"{timeIdx++} === {delta_time}");
        time = Clock.RealTime;
        return delta_time;
    }

    public static void ShowDebugInfo(object?[] values) => Debuger.Log("debug ===> " + string.Concat(values.Select(value => $"{value}, ")));

    /// <summary>Does nothing on any platform. It exists because scripts still call it.</summary>
    public static void ChangeWindowPos(string window_name, int offset, bool isRelative)
    {
    }
}
