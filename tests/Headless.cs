using Engine;
using Engine.Frames;
using Xunit;

namespace Testing;

/// <summary>
/// A running program without window or GPU, on a clock that the test moves.
/// An error in the log fails the test, unless Expect named a part of its text.
/// </summary>
public abstract class Headless : IDisposable
{
    readonly List<string> _expected = [];
    readonly List<string> _errors = [];
    readonly string _data = Path.Combine(Path.GetTempPath(), "client-test-" + Guid.NewGuid().ToString("N"));

    protected Headless()
    {
        Log.Written += Listen;
        Host.Start(Options);
    }

    /// <summary>Each test has a data folder of its own.</summary>
    protected virtual HostOptions Options => new() { DataFolder = _data };

    protected void Expect(string partOfError) => _expected.Add(partOfError);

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

    /// <summary>For what logs errors as a matter of course.</summary>
    protected virtual bool IsFailure(LogLine line) => line.IsFailure;

    void Listen(LogLine line)
    {
        if (!IsFailure(line)) return;
        lock (_errors) _errors.Add(line.Text);
    }

    public virtual void Dispose()
    {
        Host.Stop();
        Log.Written -= Listen;
        Directory.Delete(_data, true);
        GC.SuppressFinalize(this);
        foreach (var expected in _expected)
        {
            var index = _errors.FindIndex(e => e.Contains(expected, StringComparison.Ordinal));
            Assert.True(index >= 0, $"No error in the log contains \"{expected}\"");
            _errors.RemoveAt(index);
        }
        Assert.True(_errors.Count == 0, "Errors in the log: " + string.Join("\n", _errors));
    }
}
