/*
 * Takes four separate measurements of canvases filled by SampleCanvas. RunCells and RunStill use a
 * CountingGpu and print counts, not times. RunOneChange and RunFade measure frame time, for one
 * recoloured picture and for a group whose alpha changes. BuildOurs, BuildTheirs and the lambda in
 * Fade each set up their scene once and return the action for a frame.
 */
using System.Globalization;
using Benchmarks.Measuring;
using Engine;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Texts;

namespace Benchmarks.Drawn;

/// <summary>What canvases cost: draw calls, uploads and frame time when little or nothing changes.</summary>
static class CanvasBenchmark
{
    const int Count = 2000;

    public static void RunCells()
    {
        const int Cells = 200;
        var gpu = new CountingGpu();
        Host.Start(new HostOptions { Gpu = gpu });
        // Each label is a child of its icon, so pictures and texts alternate in tree order.
        foreach (var icon in new SampleCanvas().AddImages(Cells))
            RectTransform.Create("label", icon.Transform).SceneObject.Add<Text>().Content = "Wood 120";
        Host.RunFrame();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{Cells} cells of icon and label, against a draw for each graphic: "
                + $"{gpu.Draws / (Cells * 2.0):0.000} ({gpu.Draws} draws to {Cells * 2})"));
        Host.Stop();
    }

    public static void RunStill()
    {
        var gpu = new CountingGpu();
        Host.Start(new HostOptions { Gpu = gpu });
        new SampleCanvas().AddImages(Count);
        Host.RunFrame();
        var first = gpu.Bytes;
        // Cleared after the first frame, so that the counter then holds the second frame's upload
        // alone.
        gpu.Bytes = 0;
        Host.RunFrame();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"upload for {Count} unchanged pictures, against their first frame: "
                + $"{(double)gpu.Bytes / first:0.00} ({gpu.Bytes} bytes to {first})"));
        Host.Stop();
    }

    public static void RunOneChange()
    {
        Stage.Compare($"{Count} pictures, one changed in each frame, against Raylib drawing all anew", BuildOurs, BuildTheirs);
        Stage.CompareWithoutDriver("the same without the driver", BuildOurs, BuildTheirs);
    }

    static Action BuildOurs()
    {
        var images = new SampleCanvas().AddImages(Count);
        var frame = 0;
        return () =>
        {
            frame++;
            // 7 and 2,000 share no factor, so each picture has its turn before one repeats.
            // Picture 7 changes in frames 1 and 2,001, with green at 1/251 and then 244/251, so
            // its colour really differs.
            images[frame * 7 % Count].Color = new Color(1, frame % 251 / 251f, 1);
            Host.RunFrame();
        };
    }

    static Action BuildTheirs()
    {
        var texture = Stage.RaylibTexture(100);
        return () =>
        {
            for (var i = 0; i < Count; i++) Raylib_cs.Raylib.DrawTextureV(texture, SampleCanvas.Place(i), Raylib_cs.Color.White);
        };
    }

    public static void RunFade()
    {
        FrameTime.Print("fade a group of 200 pictures beside 20,000 others, against beside 200", Fade(20_000), Fade(200));

        static double Fade(int others) => Stage.Headless(() =>
        {
            var canvas = new SampleCanvas();
            // Half of the others come before the group and half after it, which puts the group in
            // the middle of the canvas.
            canvas.AddImages(others / 2);
            var group = RectTransform.Create("group", canvas.Root).SceneObject.Add<CanvasGroup>();
            canvas.AddImages(200, group.Transform);
            canvas.AddImages(others / 2);
            var frame = 0;
            return () =>
            {
                // Alpha goes from 0.01 to 1 in 100 steps and starts over, so it changes in each
                // frame and doesn't reach 0.
                group.Alpha = (frame++ % 100 + 1) / 100f;
                Host.RunFrame();
            };
        });
    }
}
