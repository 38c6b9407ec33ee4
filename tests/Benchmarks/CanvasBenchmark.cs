using System.Numerics;
using Engine;
using Engine.Desktop;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Raylib_cs;
using Color = Engine.Color;
using Image = Engine.UI.Meshes.Image;
using Ray = Raylib_cs.Raylib;

namespace Benchmarks;

/// A canvas of 2,000 pictures of which one changes in each frame.
static class CanvasBenchmark
{
    const int Count = 2000, Width = 1334, Height = 750, Frames = 100;

    public static void Run()
    {
        Host.Start(new HostOptions());
        var images = Build();
        var frame = 0;
        Ratio.Print($"{Frames} frames of a canvas of {Count} pictures, one changed in each, against the same without a change", () =>
        {
            for (var i = 0; i < Frames; i++) Change(images, frame++);
        }, () =>
        {
            for (var i = 0; i < Frames; i++) Host.RunFrame();
        });
        Host.Stop();
        FrameRates.Print("canvas", Ours(), "Raylib, all drawn anew", Theirs());
    }

    static void Change(Image[] images, int frame)
    {
        images[frame * 7 % Count].Color = frame % 2 == 0 ? Color.White : new Color(1, 0.5f, 0.5f);
        Host.RunFrame();
    }

    static Image[] Build()
    {
        var root = RectTransform.Create("canvas");
        var camera = RectTransform.Create("camera", root).SceneObject.Add<Camera>();
        (camera.Orthographic, camera.Size, camera.Near, camera.Far) = (true, Height / 2f, -500, 500);
        root.SceneObject.Add<Canvas>().Camera = camera;
        var texture = new Texture(16, 16);
        for (var i = 0; i < 256; i++) texture.Pixels[i] = new Color32((byte)i, 200, 100);
        var sprite = new Sprite(texture);
        var images = new Image[Count];
        for (var i = 0; i < Count; i++)
        {
            var rect = RectTransform.Create("image", root);
            (rect.AnchoredPosition, rect.SizeDelta) = (Place(i) - new Vector2(Width, Height) / 2, new Vector2(16));
            images[i] = rect.SceneObject.Add<Image>();
            images[i].Sprite = sprite;
        }
        return images;
    }

    static FrameRates Ours()
    {
        using var window = new DesktopWindow("Benchmark", Width, Height) { FrameRate = 0 };
        using var gpu = new GlGpu();
        Host.Start(new HostOptions { ManualClock = false, Window = window, Gpu = gpu });
        var images = Build();
        var frame = 0;
        var result = FrameRates.Measure(() => Change(images, frame++));
        Host.Stop();
        return result;
    }

    static FrameRates Theirs()
    {
        Ray.SetTraceLogLevel(TraceLogLevel.Error);
        Ray.InitWindow(Width, Height, "Benchmark");
        var texture = Ray.LoadTextureFromImage(Ray.GenImageColor(16, 16, new Raylib_cs.Color(100, 200, 100, 255)));
        Ray.SetTextureFilter(texture, Raylib_cs.TextureFilter.Bilinear);         // as ours
        var result = FrameRates.Measure(() =>
        {
            Ray.BeginDrawing();
            Ray.ClearBackground(Raylib_cs.Color.Black);
            for (var i = 0; i < Count; i++) Ray.DrawTextureV(texture, Place(i), Raylib_cs.Color.White);
            Ray.EndDrawing();
        });
        Ray.UnloadTexture(texture);
        Ray.CloseWindow();
        return result;
    }

    static Vector2 Place(int i) => new(i * 37 % Width, i * 61 % Height);
}
