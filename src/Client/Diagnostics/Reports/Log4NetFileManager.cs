using System.Text;
using Client.Common.Files;
using Client.Common.Json;
using Engine;
using Protocol.Files;

namespace Client.Diagnostics.Reports;

/// <summary>
/// The cache of reports that haven't been delivered yet, one on a line, and the file of report rules. The cache is thread-safe.
/// </summary>
static class Log4NetFileManager
{
    const int LockMilliseconds = 3000;

    static readonly Lock s_gate = new();

    static string CacheFile => Path.Combine(Folders.Data, "log4net.txt");
    static string RulesFile => Path.Combine(Folders.Data, "log4net_config.txt");

    public static void WriteLine(string text) => Locked(() => File.AppendAllText(CacheFile, text + Environment.NewLine));

    /// <summary>Null if there is no cache.</summary>
    public static string[]? GetCachedLog()
    {
        string[]? lines = null;
        Locked(() => lines = File.Exists(CacheFile) ? File.ReadAllLines(CacheFile) : null);
        return lines;
    }

    public static void RemoveLine(string text) => Locked(() =>
    {
        if (!File.Exists(CacheFile)) return;
        var kept = File.ReadAllLines(CacheFile).Where(line => line != "" && line != text);
        WholeFile.Write(CacheFile,
            Encoding.UTF8.GetBytes(string.Concat(kept.Select(static line => line + Environment.NewLine))), flush: false);
    });

    /// <summary>Null if the file is missing or empty.</summary>
    public static JSONObject? GetLog4netConfig() => CFileUtil.LoadFile(RulesFile) is { Length: > 0 } text ? new JSONObject(text) : null;

    public static void SaveLog4netConfig(string? text) =>
        FileGuard.RunForLog(() => WholeFile.Write(RulesFile, Encoding.UTF8.GetBytes(text + "\n")));

    /// <summary>A failure is only a warning: an error could lead to another report, which would fail in the same way.</summary>
    static void Locked(Action work)
    {
        if (!s_gate.TryEnter(LockMilliseconds)) return;
        try
        {
            work();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning("report", $"The report cache {CacheFile} can't be used: {e.Message}");
        }
        finally
        {
            s_gate.Exit();
        }
    }
}
