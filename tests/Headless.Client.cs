using System.Collections;
using System.Runtime.CompilerServices;
using Client.App;
using Client.Diagnostics;
using DevServer;
using DevServer.Game;
using Engine;
using Engine.Frames;
using Launcher.Services;
using Samples;
using TinyJSON;
using Xunit;

namespace Testing;

// The fixture's share for test programs that know the client: fresh static state, the sample server, and the sample scenes.
public abstract partial class Headless
{
    static readonly StaticSnapshot s_newProcess = new(typeof(Statics).Assembly, typeof(Sample).Assembly, typeof(StandIns).Assembly,
        typeof(TinyJSON.Node).Assembly);

    SampleServer? _sampleServer;

    /// <summary>The snapshot must be taken before any test runs, also one that doesn't use this fixture.</summary>
    [ModuleInitializer]
    internal static void TakeSnapshot() => GC.KeepAlive(s_newProcess);

    /// <summary>
    /// Starts the sample server on free ports, with the content of a sample if one is named, and points the client at it.
    /// </summary>
    /// <param name="collects">Whether the collectors run, and write to "collected" in the data folder. Without
    /// them the client reports nothing.</param>
    /// <param name="savesPlayers">Whether the players are saved in the data folder, where a second server finds them.</param>
    protected SampleServer StartSampleServer(string? sample = null, Action<string>? log = null, bool collects = false,
        bool savesPlayers = false)
    {
        _sampleServer?.Dispose();
        var ownContent = _ownRoot != null ? OwnContent : null;
        _sampleServer = new SampleServer(new ServerOptions
        {
            Content = Folders.Content,
            Overlay = sample != null ? Sample.FolderOf(sample) : ownContent,
            SharedOverlay = Sample.FolderOf("shared"),
            ReadyAssets = sample == null && ownContent != null ? null : PublishedAssets.With(sample),
            Players = savesPlayers ? Path.Combine(Folders.Data, "players") : null,
            Clock = new ServerClock(),
            GamePort = 0,
            AssetPort = 0,
            EventPort = 0,
            Collect = collects ? Path.Combine(Folders.Data, "collected") : null,
            Log = log ?? Console.Error.WriteLine,          // the standard output is for what scenes tell
        });
        PointAt(_sampleServer);
        return _sampleServer;
    }

    /// <summary>Gives the client the server's addresses. A restart forgets them.</summary>
    protected static void PointAt(SampleServer server)
    {
        Launch.Prepare(server.GameAddress, server.WebAddress, server.Assets.ShippedFolder);
        if (server.Collector is { } collector) Collectors.Use(server.WebAddress, collector.EventPort);
    }

    /// <summary>A table of the game's content, as the server reads it. Tests count on what is in it: contributors add to it.</summary>
    protected static Node ServerTable(string name) => new TableFiles([Path.Combine(Folders.Content, "server", "tables")]).Parse(name);

    /// <summary>
    /// Plays a sample scene against the sample server, as --headless does, and returns the lines that it printed. It must exit with 0.
    /// </summary>
    protected string[] PlaySample(string name)
    {
        PointAt(_sampleServer ?? StartSampleServer(name));
        var console = Console.Out;
        using var told = new StringWriter { NewLine = "\n" };
        Console.SetOut(told);
        try
        {
            Sample.Open(name);
            PlayUntil(() => Host.QuitRequested);
        }
        finally
        {
            Console.SetOut(console);
            Console.Write(told);
        }
        Assert.Equal(0, Host.ExitCode);
        return told.ToString().Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>
    /// Runs frames until the condition holds. Unlike with Frame, the clock doesn't outrun the server and the worker threads.
    /// </summary>
    protected static void PlayUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string text = "")
    {
        for (var end = Environment.TickCount64 + 120_000; !condition(); Host.RunFrame())
        {
            if (Environment.TickCount64 > end) Assert.Fail($"Still waiting for: {text}");
            if (Clock.IsManual) ManualPace.Advance(1.0 / 60);
        }
    }

    /// <summary>Runs frames until steps of the road, such as Road.Go, have ended. The steps have time limits of their own.</summary>
    protected static void Walk(IEnumerator steps, double frameSeconds = 1.0 / 15)
    {
        for (var journey = new Journey(steps); journey.Step(); Host.RunFrame()) ManualPace.Advance(frameSeconds);
    }

    static partial void ResetClient()
    {
        Statics.Reset();
        s_newProcess.Restore();
    }

    partial void StopSampleServer()
    {
        _sampleServer?.Dispose();
        StopOwnServer();
    }
}
