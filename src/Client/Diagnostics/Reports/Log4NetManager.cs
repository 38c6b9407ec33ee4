using System.Text;
using Client.App;
using Client.Common;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Data;
using Client.Script;
using Engine;
using Engine.Frames;
using log4net.Core;

namespace Client.Diagnostics.Reports;

/// <summary>
/// What the client writes through the logging library: exception reports, which are cached until a collector has them, and behaviour
/// records. Scripts start it, and give it the rules that say which logged exceptions become reports.
/// </summary>
static class Log4NetManager
{
    const string ExceptionLogger = "ExceptionLogger";
    const int REPORT_INTERVAL = 30;             // seconds between two reports of one adapter and process

    sealed record Rule(string KeyWord, bool Report, string SdkName, string SdkProcess);

    /// <summary>Whether exceptions that match no rule are reported.</summary>
    public static bool needReportUnhandled;

    static readonly StringBuilder logExceptionBuilder = new();          // begins with the prefix; also the lock of reports
    static readonly Dictionary<string, long> dictKeyTime = [];
    static int logExceptionPrefixLength;
    static Rule[]? listConf;
    static bool isInited, needCache;

    static readonly RecordWriter s_records = new();
    static readonly Dictionary<LOG4Net_CB_TYPE, int> dictCbTypeInfos = [];      // how many records of each type were made
    static string? _randomId;

    public static void Init()
    {
        InitLogExceptionPrefix();
        UnInit();
        Log.Written += Hear;
        if (isInited) return;
        isInited = true;
        needCache = Collectors.Reports != "";
        SendUnfinishedReport();
    }

    public static void UnInit() => Log.Written -= Hear;

    // ---- exception reports

    /// <summary>Notes the build, the device and the player as they are now, for all later reports.</summary>
    public static void InitLogExceptionPrefix()
    {
        lock (logExceptionBuilder)
        {
            var prefix = logExceptionBuilder.Clear().Append('{');
            RecordWriter.Text(prefix, "type", "SDK Exception");
            RecordWriter.Text(prefix, "application", "MAIN");
            RecordWriter.Text(prefix, "version", Host.Version);
            ZVUtil.AddJsonInt(prefix, "uid", BinDatabase.UserId);
            RecordWriter.Text(prefix, "did", Util.GetAdvertiseId());
            RecordWriter.Text(prefix, "platform", Util.GetPlatform());
            ZVUtil.AddJsonLong(prefix, "build_time", Const.BUILD_VERSION_TIME);
            RecordWriter.Text(prefix, "device", Util.GetDevice());
            RecordWriter.Text(prefix, "env", Const.IS_RELEASE ? "online" : ZVUtil.GetEnvName());
            RecordWriter.Text(prefix, "ip", UtilUserData.ip);
            logExceptionPrefixLength = prefix.Length;
        }
    }

    /// <summary>Reports an exception of an adapter, unless the same process has reported one in the last 30 seconds. Thread-safe.</summary>
    public static void LogSDKException(string? sdk_name, string? sdk_process, string? exception)
    {
        if (!isInited) return;
        string text;
        lock (logExceptionBuilder)
        {
            var key = $"{sdk_name}_{sdk_process}";
            var now = (long)Clock.RealTime;
            if (dictKeyTime.TryGetValue(key, out var last) && now < last + REPORT_INTERVAL) return;
            dictKeyTime[key] = now;
            var report = logExceptionBuilder;
            report.Length = logExceptionPrefixLength;
            RecordWriter.Text(report, "sdk_name", Secrets.Masked(sdk_name));
            RecordWriter.Text(report, "sdk_process", Secrets.Masked(sdk_process));
            ZVUtil.AddJsonLong(report, "time", TimerManager.UnixTime);
            RecordWriter.Text(report, "exception", Secrets.Masked(exception));
            report[^1] = '}';

            // The text must equal its line in the cache, and half a surrogate pair wouldn't come back from there as it was.
            text = Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(report.ToString()));
        }
        if (needCache) Log4NetFileManager.WriteLine(text);
        LoggingConfiguration.Write(ExceptionLogger, Level.Fatal, text);
    }

    /// <summary>Sends the reports that earlier runs have left in the cache.</summary>
    public static void SendUnfinishedReport()
    {
        if (!isInited) return;
        foreach (var line in Log4NetFileManager.GetCachedLog() ?? [])
        {
            // A crash may have cut a line, which the collector would refuse at every start.
            var isWhole = line.EndsWith("\"}", StringComparison.Ordinal) && new JSONObject(line).IsTable;
            if (isWhole) LoggingConfiguration.Write(ExceptionLogger, Level.Fatal, line);
            if (!isWhole || !needCache) Log4NetFileManager.RemoveLine(line);
        }
    }

    /// <summary>Applies the rules to a logged line. Only an error with a stack counts as an exception. Thread-safe.</summary>
    public static void Handler(string text, string? stack, LogKind kind)
    {
        if (!isInited || listConf is not { } rules || kind != LogKind.Error || stack == null) return;
        const StringComparison AnyCase = StringComparison.OrdinalIgnoreCase;
        var rule = Array.Find(rules, rule => StringContains(text, rule.KeyWord, AnyCase) || StringContains(stack, rule.KeyWord, AnyCase))
            ?? new Rule("", needReportUnhandled, "UnhandledSDK", "UnhandledProcess");
        if (rule.Report) LogSDKException(rule.SdkName, rule.SdkProcess, text + "\n" + stack);
    }

    public static void SetNeedReportUnhandledStatus(bool need) => needReportUnhandled = need;

    public static bool StringContains(string? text, string part, StringComparison comparison) => text?.Contains(part, comparison) == true;

    /// <summary>Stores and applies the rules: {"log4net_config": [{"key_word", "report", "sdk_name", "sdk_process"}]}.</summary>
    public static void UpdateLog4NetConf(string? rules)
    {
        Log4NetFileManager.SaveLog4netConfig(rules);
        UpdateConf();
    }

    /// <summary>Applies the stored rules, if there are any. A rule without a key word is left out.</summary>
    public static void UpdateConf()
    {
        if (Log4NetFileManager.GetLog4netConfig() is not { } stored) return;
        var rules = stored["log4net_config"] is { IsArray: true } list ? list.AsArray.Select(static node => new JSONObject(node)) : [];
        listConf = [.. rules.Where(static rule => rule.IsTable && rule["key_word"] is { IsString: true }).Select(static rule =>
            new Rule(rule["key_word"]!.AsString, rule["report"] is { IsBool: true, AsBool: true }, TextOf(rule["sdk_name"]),
                TextOf(rule["sdk_process"])))];

        static string TextOf(JSONObject? value) => value is { IsString: true } ? value.AsString : "";
    }

    static void Hear(LogLine line) => Handler(line.Text, line.Stack, line.Kind);

    // ---- behaviour records

    /// <summary>An id that all records of this run share.</summary>
    public static string GetCBRandomID() => _randomId ??= Guid.NewGuid().ToString();

    /// <summary>Writes a record; the arguments are those of LogManager.CBLog, and immediate has no effect. Thread-safe.</summary>
    public static void CBLog4Net(LOG4Net_CB_TYPE type, string? content, string? param_content, bool immediate, bool only_did)
    {
        if (Collectors.Behaviour == "") return;
        Loom.QueueOnMainThread(() =>
        {
            var batch = AppendAsList(GenCBLogString(type, content, param_content, only_did));
            LoggingConfiguration.Write(Const.IS_RELEASE ? "CBLogger" : "CBLoggerOffline", Level.Fatal, batch);
        });
    }

    public static string GenCBLogString(LOG4Net_CB_TYPE type, string? content, string? param_content, bool only_did)
    {
        var index = dictCbTypeInfos.GetValueOrDefault(type) + 1;
        dictCbTypeInfos[type] = index;
        return s_records.Write(type.ToString().ToLowerInvariant(), content, param_content, only_did, (GetCBRandomID(), index));
    }

    public static void InitCbLogCommonData(StringBuilder builder, bool only_did) =>
        s_records.WriteCommon(builder, only_did, withAddress: false);

    public static string AppendAsList(string record) => $"[{record}]";

    // ---- plain lines, at each of the library's levels

    public static void Debug(string? text) => Write(ExceptionLogger, Level.Debug, text);
    public static void Info(string? text) => Write(ExceptionLogger, Level.Info, text);
    public static void Warn(string? text) => Write(ExceptionLogger, Level.Warn, text);
    public static void Error(string? text) => Write(ExceptionLogger, Level.Error, text);
    public static void Fatal(string? text) => Write(ExceptionLogger, Level.Fatal, text);
    public static void CBFatal(string? text) => Write("CBLogger", Level.Fatal, text);
    public static void CBFatalOffline(string? text) => Write("CBLoggerOffline", Level.Fatal, text);

    static void Write(string logger, Level level, string? text) => LoggingConfiguration.Write(logger, level, Secrets.Masked(text));
}
