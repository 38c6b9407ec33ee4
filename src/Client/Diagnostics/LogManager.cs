using Engine;

namespace Client.Diagnostics;

/// <summary>The behaviour log: what players do, for those who run the game.</summary>
static class LogManager
{
    const string Channel = "behaviour";

    /// <summary>Records don't wait to be sent together.</summary>
    public static bool ForceSendImmediately;

    public static void Init() => ForceSendImmediately = false;

    public static void UnInit() { }

    public static void CBLog(CB_LOG_TYPE type, string content, string? param_content, bool immediate, bool only_did) =>
        CBLog(type.ToString().ToLowerInvariant(), content, param_content, immediate, only_did);

    public static void CBLog(string type, string content, string? param_content, bool immediate, bool only_did) =>
        Log.Info(Channel, $"{type}: {content} {param_content}");

    /// <summary>Any thread may call.</summary>
    public static void CBLogProcess(int process, int success, int step) => Log.Info(Channel, $"process {process}, success {success}, step {step}");
}
