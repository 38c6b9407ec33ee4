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
    /// <summary>Returns the program's exit code. After a failure, the last line on the console repeats the last error.</summary>
    public static int Run(Options options, Action<string> openScene)
    {
        var failure = "";
        void KeepFailure(LogLine line) => failure = line.IsFailure ? line.Text : failure;
        Log.Written += KeepFailure;
        int exitCode;
        try
        {
            exitCode = Play(options, openScene);
        }
        catch (Exception e)
        {
            Log.Error("app", "The program can't go on", e);
            CrashFiles.Shared.LogFatal(e);
            exitCode = 1;
        }
        Log.Written -= KeepFailure;
        if (exitCode != 0) Console.Error.WriteLine($"Failed: {failure}");
        return exitCode;
    }

    static int Play(Options options, Action<string> openScene)
    {
        _ = Deployment.Current;         // reads the file now, so that a mistake in it ends the start here
        using IWindow window = options.Headless ? new NoWindow(options.Width, options.Height) : new DesktopWindow("Quillarbet 2", options.Width, options.Height);
        using IGpu gpu = options.Headless ? new NoGpu() : new GlGpu();
        using var sound = options.ForHost.ManualClock ? null : DesktopSound.Open();
        Host.Start(options.ForHost with { Window = window, Gpu = gpu, Sound = sound });
        Launch.Prepare(options.Server, options.Web, options.Shipped);
        Collectors.Use(options.Web, options.EventPort);
        CrashFiles.Shared.ReportUncaughtAsFatal();
        Launch.HoldDeviceLevel(options.Level);
        if (options.Link != null) LinkSource.Open(options.Link);
        openScene(options.SceneName);
        while (!Host.QuitRequested)
        {
            if (Clock.IsManual) ManualPace.Advance(1.0 / window.FrameRate);
            Host.RunFrame();
            if (options.Screenshot == null || Clock.UnscaledTime < options.After) continue;
            Screenshot.Save(options.Screenshot);
            Host.Quit();
        }
        Host.Stop();
        return Host.ExitCode;
    }
}
