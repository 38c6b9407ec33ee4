using System.Numerics;
using Engine;
using Engine.Desktop;
using Engine.Drawing;
using Engine.Objects;
using Raylib_cs;
using Color = Engine.Color;
using Ray = Raylib_cs.Raylib;
using Transform = Engine.Objects.Transform;

namespace Benchmarks;

/// 10,000 moving textured quads: ours are scene objects with a camera, Raylib's are bare calls.
static class QuadsBenchmark
{
    const int Count = 10000, Width = 1334, Height = 750;

    public static void Run() => FrameRates.Print("this engine", Ours(), "Raylib", Theirs());

    static FrameRates Ours()
    {
        using var window = new DesktopWindow("Benchmark", Width, Height) { FrameRate = 0 };
        using var gpu = new GlGpu();
        Host.Start(new HostOptions { ManualClock = false, Window = window, Gpu = gpu });
        var camera = new SceneObject("camera").Add<Camera>();
        (camera.Orthographic, camera.Size) = (true, Height / 2f);
        camera.Transform.LocalPosition = new Vector3(Width / 2f, Height / 2f, -10);
        var texture = new Texture(16, 16);
        for (var i = 0; i < 256; i++) texture.Pixels[i] = new Color32((byte)i, 200, 100);
        var sprite = new Sprite(texture, new Rect(0, 0, 16, 16), Vector2.Zero, pixelsPerUnit: 1);
        var items = new Transform[Count];
        for (var i = 0; i < Count; i++)
        {
            var item = new SceneObject("quad").Add<SpriteRenderer>();
            item.Sprite = sprite;
            items[i] = item.Transform;
        }
        var frame = 0;
        var result = FrameRates.Measure(() =>
        {
            frame++;
            for (var i = 0; i < Count; i++) items[i].LocalPosition = new Vector3(Place(i, frame), 0);
            Host.RunFrame();
        });
        Host.Stop();
        return result;
    }

    static FrameRates Theirs()
    {
        Ray.SetTraceLogLevel(TraceLogLevel.Error);
        Ray.InitWindow(Width, Height, "Benchmark");
        var image = Ray.GenImageColor(16, 16, new Raylib_cs.Color(100, 200, 100, 255));
        var texture = Ray.LoadTextureFromImage(image);
        Ray.SetTextureFilter(texture, Raylib_cs.TextureFilter.Bilinear);         // as ours
        var frame = 0;
        var result = FrameRates.Measure(() =>
        {
            frame++;
            Ray.BeginDrawing();
            Ray.ClearBackground(Raylib_cs.Color.Black);
            for (var i = 0; i < Count; i++) Ray.DrawTextureV(texture, Place(i, frame), Raylib_cs.Color.White);
            Ray.EndDrawing();
        });
        Ray.UnloadTexture(texture);
        Ray.CloseWindow();
        return result;
    }

    static Vector2 Place(int quad, int frame) => new((quad * 37 + frame) % Width, (quad * 61 + frame * 2) % Height);
}
