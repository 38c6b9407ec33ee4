namespace Client.Diagnostics;

/// <summary>Tells the server how network and frames do. Not kept yet.</summary>
sealed class MonitorLogManager
{
    public static MonitorLogManager Instance { get; } = new();

    public void Log(MonitorLogType type, params object?[] values) { }
}
