using System.Collections;
using Client.App;
using DevServer;
using Engine;
using Engine.Frames;
using Samples;

namespace Benchmarks.Measuring;

/// <summary>The sample server and a data folder, for a benchmark that runs the whole client. The log is silent meanwhile.</summary>
sealed class GameStage : IDisposable
{
    const double FrameSeconds = 1.0 / 60;

    readonly DirectoryInfo _data = Directory.CreateTempSubdirectory("benchmark-");
    readonly SampleServer _server;

    /// <param name="sample">The scene whose content lies over the game's.</param>
    public GameStage(string? sample = null)
    {
        _server = new SampleServer(new ServerOptions
        {
            Content = Folders.Content,
            Overlay = sample == null ? null : Sample.FolderOf(sample),
            SharedOverlay = Sample.FolderOf("shared"),
            Clock = new ServerClock(),
            GamePort = 0,
            AssetPort = 0,
            Log = static _ => { },
        });
        Log.Output = TextWriter.Null;
    }

    public HostOptions Options => new() { DataFolder = _data.FullName };

    /// <summary>Gives the client the server's addresses. Call it after the engine has started.</summary>
    public void Connect() => Launch.Prepare(_server.GameAddress, _server.WebAddress, _server.Assets.ShippedFolder);

    /// <summary>Runs one frame. A manual clock moves on by its length.</summary>
    public static void Step()
    {
        Advance();
        Host.RunFrame();
    }

    /// <summary>Runs steps of the road to their end.</summary>
    public static void Walk(IEnumerator steps, Action? frame = null)
    {
        for (var journey = new Journey(steps); journey.Step();) (frame ?? Step)();
    }

    /// <summary>
    /// Runs one frame, and returns the main thread's milliseconds. A garbage collection stops that thread, so its pause is the least.
    /// </summary>
    public static double TimedStep(Action? before = null)
    {
        Advance();
        var start = ThreadTime.Milliseconds;
        var paused = GC.GetTotalPauseDuration();
        before?.Invoke();
        Host.RunFrame();
        return Math.Max(ThreadTime.Milliseconds - start, (GC.GetTotalPauseDuration() - paused).TotalMilliseconds);
    }

    static void Advance()
    {
        if (Clock.IsManual) ManualPace.Advance(FrameSeconds);
    }

    public void Dispose()
    {
        _server.Dispose();
        _data.Delete(recursive: true);
        Log.Output = Console.Error;
    }
}
