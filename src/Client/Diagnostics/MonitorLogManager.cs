namespace Client.Diagnostics;

/// <summary>Meant to report network and frame statistics to the server. It records nothing yet.</summary>
sealed class MonitorLogManager
{
    public static MonitorLogManager Instance { get; } = new();

    public void Init() { }

    public void Log(MonitorLogType type, params object?[] values) { }
}
