using Engine;
using Engine.Desktop;
using Engine.Drawing;
using Raylib_cs;
using Ray = Raylib_cs.Raylib;

namespace Benchmarks;

/// <summary>A window for this engine and one for Raylib, used in turns. Builders set a scene up and return what makes a frame of it.</summary>
static class Stage
{
    public const int Width = 1334, Height = 750;

    /// <summary>Stays open: a virtual screen starts anew when its last window closes, and refuses new ones in the meantime.</summary>
    static DesktopWindow? s_window;

    public static FrameRates Ours(Func<Action> build)
    {
        s_window ??= new DesktopWindow("Benchmark", Width, Height) { FrameRate = 0 };
        s_window.UseContext(true);
        using var gpu = new GlGpu();
        Host.Start(new HostOptions { ManualClock = false, Window = s_window, Gpu = gpu });
        var result = FrameRates.Measure(build());
        var pixels = Screenshot.Take().Pixels;
        if (!pixels.ContainsAnyExcept(pixels[0])) throw new InvalidOperationException("Nothing was drawn");
        Host.Stop();
        s_window.UseContext(false);                 // Raylib takes another one, which SDL doesn't notice
        return result;
    }

    public static FrameRates Raylib(Func<Action> build)
    {
        Ray.SetTraceLogLevel(TraceLogLevel.Error);
        Ray.InitWindow(Width, Height, "Benchmark");
        if (!Ray.IsWindowReady()) throw new InvalidOperationException("Raylib can't open a window");
        var draw = build();
        var result = FrameRates.Measure(() =>
        {
            Ray.BeginDrawing();
            Ray.ClearBackground(Raylib_cs.Color.Black);
            draw();
            Ray.EndDrawing();
        });
        Ray.CloseWindow();
        return result;
    }

    /// <summary>A small square; textures are smoothed as ours are.</summary>
    public static Texture2D RaylibTexture(int red)
    {
        var texture = Ray.LoadTextureFromImage(Ray.GenImageColor(16, 16, new Raylib_cs.Color(red, 200, 100, 255)));
        Ray.SetTextureFilter(texture, Raylib_cs.TextureFilter.Bilinear);
        return texture;
    }
}
