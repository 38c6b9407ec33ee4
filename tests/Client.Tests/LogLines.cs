using Engine;

namespace Client.Tests;

/// <summary>Collects the texts that this thread logs until it is disposed of.</summary>
sealed class LogLines : IDisposable
{
    readonly int _thread = Environment.CurrentManagedThreadId;

    public LogLines() => Log.Written += Keep;

    public List<string> Texts { get; } = [];

    public void Dispose() => Log.Written -= Keep;

    void Keep(LogLine line)
    {
        if (Environment.CurrentManagedThreadId == _thread) Texts.Add(line.Text);
    }
}
