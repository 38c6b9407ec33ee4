using Engine;
using Engine.Desktop;
using Engine.Drawing;
using Raylib_cs;
using Ray = Raylib_cs.Raylib;

namespace Benchmarks.Measuring;

/// <summary>
/// Runs a scene in this engine's window or in Raylib's. A builder sets the scene up and returns the action that draws one frame.
/// </summary>
static class Stage
{
    public const int Width = 1334, Height = 750;

    /// <summary>Stays open, because a virtual screen resets when its last window closes and refuses new windows meanwhile.</summary>
    static DesktopWindow? s_window;

    /// <summary>Prints the main thread's time for a frame of this engine against one of Raylib.</summary>
    public static void Compare(string what, Func<Action> ours, Func<Action> theirs) => FrameTime.Print(what, Ours(ours), Raylib(theirs));

    /// <summary>
    /// Like Compare, but only up to where the driver takes over: a software driver transforms every vertex and copies the finished
    /// picture on the main thread, which a real GPU doesn't. Raylib's calls must fit into one of its batches, 8,192 quads.
    /// </summary>
    public static void CompareWithoutDriver(string what, Func<Action> ours, Func<Action> theirs) =>
        FrameTime.Print(what, Headless(ours), Raylib(theirs, withDriver: false));

    /// <summary>The frame time without a window or GPU.</summary>
    public static double Headless(Func<Action> build)
    {
        Host.Start(new HostOptions());
        var result = FrameTime.Measure(build());
        Host.Stop();
        return result;
    }

    /// <summary>Runs the engine in a window for the time of the call, and fails if the last picture is blank.</summary>
    public static void InWindow(HostOptions options, Action run)
    {
        s_window ??= new DesktopWindow("Benchmark", Width, Height) { FrameRate = 0 };
        s_window.UseContext(true);
        using var gpu = new GlGpu();
        Host.Start(options with { Window = s_window, Gpu = gpu });
        run();
        var pixels = Screenshot.Take().Pixels;
        if (!pixels.ContainsAnyExcept(pixels[0])) throw new InvalidOperationException("Nothing was drawn");
        Host.Stop();
        s_window.UseContext(false);                 // Raylib makes its own context current without SDL noticing
    }

    static double Ours(Func<Action> build)
    {
        var result = 0.0;
        InWindow(new HostOptions { ManualClock = false }, () => result = FrameTime.Measure(build()));
        return result;
    }

    static double Raylib(Func<Action> build, bool withDriver = true)
    {
        Ray.SetTraceLogLevel(TraceLogLevel.Error);
        Ray.InitWindow(Width, Height, "Benchmark");
        if (!Ray.IsWindowReady()) throw new InvalidOperationException("Raylib can't open a window");
        var draw = build();
        var calls = new List<double>();
        var result = FrameTime.Measure(() =>
        {
            Ray.BeginDrawing();
            Ray.ClearBackground(Raylib_cs.Color.Black);
            var start = ThreadTime.Milliseconds;
            draw();
            calls.Add(ThreadTime.Milliseconds - start);
            Ray.EndDrawing();
        });
        Ray.CloseWindow();
        calls.Sort();
        return withDriver ? result : calls[calls.Count / 2];
    }

    /// <summary>A small square texture with linear filtering, like this engine's.</summary>
    public static Texture2D RaylibTexture(int red)
    {
        var texture = Ray.LoadTextureFromImage(Ray.GenImageColor(16, 16, new Raylib_cs.Color(red, 200, 100, 255)));
        Ray.SetTextureFilter(texture, Raylib_cs.TextureFilter.Bilinear);
        return texture;
    }
}
