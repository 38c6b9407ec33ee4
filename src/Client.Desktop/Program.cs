using Client.App;
using Client.Desktop;
using Engine;
using Engine.Desktop;
using Engine.Devices;
using Engine.Drawing;
using Engine.Frames;
using Engine.Scenes;
using Protocol;

if (Options.Read(args, out var exitCode) is not { } options) return exitCode;
var failure = "";
Log.Written += line => failure = line.IsFailure ? line.Text : failure;
try
{
    _ = Deployment.Current;         // what is missing there ends the start here
    using IWindow window = options.Headless ? new NoWindow(options.Width, options.Height) : new DesktopWindow("Quillarbet 2", options.Width, options.Height);
    using IGpu gpu = options.Headless ? new NoGpu() : new GlGpu();
    Host.Start(options.ForHost with { Window = window, Gpu = gpu });
    Launch.Prepare(options.Server, options.Web);
    Scene.Open(options.SceneName);
    while (!Host.QuitRequested)
    {
        if (Clock.IsManual) Clock.Advance(1.0 / window.FrameRate);
        Host.RunFrame();
        if (options.Screenshot == null || Clock.UnscaledTime < options.After) continue;
        Screenshot.Save(options.Screenshot);
        Host.Quit();
    }
    Host.Stop();
    exitCode = Host.ExitCode;
}
catch (Exception e)
{
    Log.Error("app", "The program can't go on", e);
    exitCode = 1;
}
if (exitCode != 0) Console.Error.WriteLine($"Failed: {failure}");
return exitCode;
