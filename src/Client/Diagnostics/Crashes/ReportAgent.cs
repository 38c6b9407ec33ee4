namespace Client.Diagnostics.Crashes;

enum ReportAgentType { Bugly, FirebaseCrashlytics }

/// <summary>Says which agent to create. The only agent there is needs neither the ids nor the key.</summary>
sealed record ReportAgentInitInfo(ReportAgentType AgentType, bool IsRelease, string AppId = "", string AppKey = "", string DeviceId = "");

/// <summary>Passes crash reports, and what goes with them, to one reporting service. Main thread only.</summary>
class ReportAgent(ReportAgentType agentType = default)
{
    public readonly ReportAgentType AgentType = agentType;

    public virtual void UnregisterExceptionHandler() { }

    public virtual void InitWithInfo(ReportAgentInitInfo info) { }

    public virtual void SetUserId(string userId) { }

    /// <summary>Leaves a breadcrumb: a line that later reports carry.</summary>
    public virtual void PrintLog(string message) { }

    public virtual void SetCustomKey(string key, string value) { }

    public virtual void ReportException(Exception error, string title) { }

    public virtual void ReportException(string title, string message, string stackTrace) { }
}
