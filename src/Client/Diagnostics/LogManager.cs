using Engine;

namespace Client.Diagnostics;

/// <summary>The behaviour log: records player actions for the game's operators.</summary>
static class LogManager
{
    const string Channel = "behaviour";

    /// <summary>When true, records are sent at once instead of in batches.</summary>
    public static bool ForceSendImmediately;

    public static void Init() => ForceSendImmediately = false;

    public static void UnInit() { }

    public static void CBLog(CB_LOG_TYPE type, string content, string? param_content, bool immediate, bool only_did) =>
        CBLog(type.ToString().ToLowerInvariant(), content, param_content, immediate, only_did);

    public static void CBLog(string type, string content, string? param_content, bool immediate, bool only_did) =>
        Log.Info(Channel, $"{type}: {content} {param_content}");

    /// <summary>Records a step of a process. Thread-safe.</summary>
    public static void CBLogProcess(int process, int success, int step) => Log.Info(Channel, $"process {process}, success {success}, step {step}");
}
