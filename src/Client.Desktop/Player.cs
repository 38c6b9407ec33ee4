using System.Runtime.ExceptionServices;
using Client.App;
using Client.Diagnostics;
using Client.Diagnostics.Crashes;
using Client.Services.Outside;
using Engine;
using Engine.Desktop;
using Engine.Devices;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Frames;
using Protocol;

namespace Client.Desktop;

/// <summary>Opens the window and runs the client's frames until it quits.</summary>
static class Player
{
    public const string Title = "Quillarbet";

    const string IconFile = "resources/texture/icon.png";

    static ExceptionDispatchInfo? s_threadFailure;

    /// <summary>
    /// Returns the program's exit code. After a failure, the last line on the console repeats it, and a player sees it in a message box.
    /// </summary>
    /// <param name="server">Null if none starts with the game. The options may then name others than the configured ones.</param>
    public static int Run(Options options, Action<string> openScene, StartingServer? server = null)
    {
        var failure = "";
        void KeepFailure(LogLine line) => failure = line.IsFailure ? line.Text : failure;
        Log.Written += KeepFailure;
        int exitCode;
        try
        {
            exitCode = Play(options, openScene, server);
        }
        catch (Exception e)
        {
            Log.Error("app", "The program can't go on", e);
            // Before that there is no data folder, and perhaps no list of secrets.
            if (Host.IsRunning) CrashFiles.Shared.LogFatal(e);
            exitCode = 1;
        }
        Log.Written -= KeepFailure;
        var lacksServer = server?.Addresses is { IsCompletedSuccessfully: true, Result: null };
        if (exitCode == 0 || EndSignals.Heard.IsCompleted || lacksServer) return exitCode;
        TellFailure(options, failure);
        return exitCode;
    }

    public static void TellFailure(Options options, string failure)
    {
        Console.Error.WriteLine($"Failed: {failure}");
        if (options.IsUnattended) return;
        EndSignals.StopHeeding();
        ErrorBox.Show(Title, failure);
    }

    /// <summary>
    /// Hands the uncaught exceptions of other threads to the frame loop, which then ends the program. The runtime would print them with
    /// their secrets, and abort. A process can call it only once.
    /// </summary>
    public static void CatchThreadFailures() => ExceptionHandling.SetUnhandledExceptionHandler(static error =>
    {
        Interlocked.CompareExchange(ref s_threadFailure, ExceptionDispatchInfo.Capture(error), null);
        return true;
    });

    static int Play(Options options, Action<string> openScene, StartingServer? server)
    {
        EndSignals.Listen();            // before the window opens, whose library would take Ctrl+C for itself
        _ = Deployment.Current;         // reads the file now, so that a mistake in it ends the start here
        using IWindow window = options.Headless
            ? new NoWindow(options.Width, options.Height)
            : OpenWindow(options);
        if (!options.Headless) Log.Info("start", "The window is open");
        using IGpu gpu = options.Headless ? new NoGpu() : new GlGpu();
        using var sound = options.IsUnattended ? null : DesktopSound.Open();
        Host.Start(options.ForHost with { Window = window, Gpu = gpu, Sound = sound, Layout = options.LayoutIn(window) });
        Launch.Guard();
        CrashFiles.Shared.ReportUncaughtAsFatal();
        Installation.Check();
        // A server that doesn't start with the game is running already.
        var others = new ServerAddresses(options.Server, options.Web, options.EventPort);
        server ??= new StartingServer(Task.FromResult<ServerAddresses?>(others), static () => 1);
        if (!options.IsUnattended) Preparation.Show(server, options);
        if (Host.QuitRequested || server.Addresses.Result is not { } addresses)
        {
            Host.Stop();
            return Host.QuitRequested ? Host.ExitCode : 1;
        }
        Launch.Connect(addresses.Game, addresses.Web, addresses.ShippedFolder);
        Collectors.Use(addresses.Web, addresses.EventPort);
        Launch.HoldDeviceLevel(options.Level);
        if (options.Link != null) LinkSource.Open(options.Link);
        openScene(options.SceneName);
        var wasFocused = true;
        while (!Host.QuitRequested)
        {
            if (Clock.IsManual) ManualPace.Advance(1.0 / window.FrameRate);
            Host.RunFrame();
            HeedSignals();
            Volatile.Read(ref s_threadFailure)?.Throw();
            // Windows ends the program without a word when the player signs off, but only after he has left the window for that.
            if (wasFocused && !window.Focused) KeepSize();
            wasFocused = window.Focused;
            if (options.Screenshot == null || Clock.UnscaledTime < options.After) continue;
            Screenshot.Save(options.Screenshot);
            Host.Quit();
        }
        KeepSize();
        Host.Stop();
        return Host.ExitCode;

        void KeepSize()
        {
            if (!options.IsSized && window is DesktopWindow played) LastWindow.Keep(options.Data, played.Size);
        }
    }

    /// <summary>Ends the program after this frame if it has been asked to from outside. Call it in each frame.</summary>
    public static void HeedSignals()
    {
        if (EndSignals.Heard.IsCompleted) Host.Quit(EndSignals.Heard.Result);
    }

    static DesktopWindow OpenWindow(Options options)
    {
        var icon = Path.Combine(Folders.Content, IconFile);
        return options.IsSized
            ? new DesktopWindow(Title, options.Width, options.Height) { Icon = icon }
            : new DesktopWindow(Title, options.Width, options.Height, LastWindow.Read(options.Data)) { Icon = icon };
    }
}
