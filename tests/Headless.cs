using Engine;
using Engine.Frames;
using Engine.Objects;
using Xunit;

namespace Testing;

/// <summary>
/// A running program without window or GPU, on a clock that the test moves.
/// An error in the log fails the test, unless Expect named a part of its text.
/// </summary>
public abstract partial class Headless : IDisposable
{
    readonly List<string> _expected = [];

    /// <summary>On a busy machine, a healthy script may hold up a frame for that long.</summary>
    readonly List<string> _allowed = ["this script has held up the game"];

    readonly List<string> _errors = [];
    readonly string _data = Path.Combine(Path.GetTempPath(), "client-test-" + Guid.NewGuid().ToString("N"));

    static Headless() => Log.Output = new LateLines();

    protected Headless()
    {
        ResetClient();
        Log.Written += Listen;
        Host.Start(Options);
    }

    /// <summary>Each test has a data folder of its own.</summary>
    protected virtual HostOptions Options => new() { DataFolder = _data };

    protected void Expect(string partOfError) => _expected.Add(partOfError);

    /// <summary>For a fault that the test provokes, if timing decides how often it is logged. Prefer <see cref="Expect"/>.</summary>
    protected void Allow(string partOfError) => _allowed.Add(partOfError);

    /// <summary>Ends the program and starts it again, like a new process with the same data folder.</summary>
    protected void Restart()
    {
        Host.Stop();
        ResetClient();
        Host.Start(Options);
    }

    /// <summary>Makes the pictures, models and sounds that the samples share available like built-in resources.</summary>
    protected static void AddSharedResources() =>
        Engine.Content.Resources.AddFolder(Path.Combine(Folders.Content, "..", "samples", "shared", "resources"));

    /// <summary>One frame of this length, by default a sixtieth of a second.</summary>
    protected static void Frame(double seconds = 1.0 / 60)
    {
        Clock.Advance(seconds);
        Host.RunFrame();
    }

    protected static void Frames(int count, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < count; i++) Frame(seconds);
    }

    /// <summary>The bytes that the action allocates on this thread once it is warm: the least of several runs.</summary>
    protected static long LeastAllocation(Action action)
    {
        var least = long.MaxValue;
        for (var run = 0; run < 6; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            action();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }

    static partial void ResetClient();

    partial void StopSampleServer();

    void Listen(LogLine line)
    {
        if (!line.IsFailure) return;
        lock (_errors) _errors.Add(line.Text);
    }

    public virtual void Dispose()
    {
        Host.Stop();
        ResetClient();
        StopSampleServer();
        Log.Written -= Listen;
        Directory.Delete(_data, true);
        GC.SuppressFinalize(this);
        foreach (var expected in _expected)
        {
            var index = _errors.FindIndex(e => e.Contains(expected, StringComparison.Ordinal));
            Assert.True(index >= 0, $"No error in the log contains \"{expected}\"");
            _errors.RemoveAt(index);
        }
        _errors.RemoveAll(error => _allowed.Exists(error.Contains));
        Assert.True(_errors.Count == 0, "Errors in the log: " + string.Join("\n", _errors));
    }
}
