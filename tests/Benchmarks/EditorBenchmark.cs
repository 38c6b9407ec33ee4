/*
 * Measures in two editor scenes how much longer a frame takes during a brush stroke than at rest.
 * Each scene gets its own server and window, is run until its UI node exists, and is timed idle
 * before the button goes down. The static state is reset between scenes, and both share one
 * temporary data folder.
 */
using Client.App;
using Client.UI.Framework;
using DevServer;
using Engine;
using Engine.Inputs;
using Samples;

namespace Benchmarks;

static class EditorBenchmark
{
    /// <summary>Needs a screen. In a stroke's frame the button is held and the pointer moves on, over cells of another colour.</summary>
    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("editor-benchmark-");
        foreach (var scene in (string[])["city-editor", "zone-editor"])
        {
            // Port 0 lets the system choose free ports, so the addresses are read from the server
            // afterwards.
            using var server = new SampleServer(new ServerOptions { Content = Folders.Content, Overlay = Sample.FolderOf(scene), GamePort = 0, AssetPort = 0, Log = static _ => { } });
            Stage.InWindow(new HostOptions { ManualClock = false, DataFolder = data.FullName }, () =>
            {
                Launch.Prepare(server.GameAddress, server.WebAddress, server.Assets.ShippedFolder);
                Sample.Open(scene);
                while (ZVUIManager.root?.Find("ui") == null) Host.RunFrame();
                Host.Window.FrameRate = 0;
                var (idle, step) = (FrameTime.Measure(Host.RunFrame), 0);
                Input.Post(InputEvent.Mouse(InputKind.ButtonDown, 240, 120));
                FrameTime.Print($"{scene}: a frame of a stroke, against an idle one", FrameTime.Measure(() =>
                {
                    step++;
                    // The pointer walks a grid of 20 by 20 points, 28 pixels apart. Step 1 is at
                    // (268, 120), step 20 starts the next row at (240, 148), and step 400 is back
                    // at (240, 120).
                    Input.Post(InputEvent.Mouse(InputKind.Move, 240 + step % 20 * 28, 120 + step / 20 % 20 * 28));
                    Host.RunFrame();
                }), idle);
            });
            Statics.Reset();
        }
        data.Delete(recursive: true);
    }
}
