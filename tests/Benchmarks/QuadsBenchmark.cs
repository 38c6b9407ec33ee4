/*
 * Measures how fast this engine and Raylib draw the same moving squares, with one material or with
 * many. Compare runs Ours to its end and only then Theirs, since each needs the graphics context
 * for itself. Both build their textures first and then hand FrameRates.Measure an action that
 * makes one frame. Place gives both the same positions, so that the work differs only in who draws
 * it. The engine's window outlives a run in s_window, while Raylib's is opened and closed each
 * time.
 */
using System.Numerics;
using Engine;
using Engine.Desktop;
using Engine.Drawing;
using Engine.Objects;
using Raylib_cs;
using Material = Engine.Drawing.Material;
using Ray = Raylib_cs.Raylib;
using Transform = Engine.Objects.Transform;

namespace Benchmarks;

/// Moving textured quads: ours are scene objects with a camera, Raylib's are bare calls.
/// Neighbours differ in their material, so that each needs a draw of its own as soon as there are several materials.
static class QuadsBenchmark
{
    const int Width = 1334, Height = 750;

    /// Stays open: a virtual screen starts anew when its last window closes, and refuses new ones in the meantime.
    static DesktopWindow? s_window;

    public static void RunOneMaterial() => Compare(10000, 1);

    /// <summary>
    /// Fewer quads than above: as neighbours differ in material, each of the 2000 can cost a draw
    /// of its own.
    /// </summary>
    public static void RunManyMaterials() => Compare(2000, 20);

    static void Compare(int count, int materials)
    {
        Console.WriteLine($"{count} quads of {materials} materials");
        // Arguments are evaluated from left to right, so Ours has given its context back before
        // Theirs opens a window.
        FrameRates.Print("this engine", Ours(count, materials), "Raylib", Theirs(count, materials));
    }

    static FrameRates Ours(int count, int materials)
    {
        s_window ??= new DesktopWindow("Benchmark", Width, Height) { FrameRate = 0 };
        s_window.UseContext(true);
        using var gpu = new GlGpu();
        Host.Start(new HostOptions { ManualClock = false, Window = s_window, Gpu = gpu });
        // Half the height as size (375) and the middle of the window as place (667, 375) make one
        // unit as large as a pixel, so Place's numbers suit both sides.
        var camera = new SceneObject("camera").Add<Camera>();
        (camera.Orthographic, camera.Size) = (true, Height / 2f);
        camera.Transform.LocalPosition = new Vector3(Width / 2f, Height / 2f, -10);
        var sprites = new Sprite[materials];
        var looks = new Material[materials];
        for (var i = 0; i < materials; i++)
        {
            var texture = new Texture(16, 16);
            // Material 0 gets (0, 200, 100), the colour that the check after the measuring looks
            // for. The red still fits a byte for i = 25, which gives 250.
            texture.Pixels.Fill(new Color32((byte)(i * 10), 200, 100));
            sprites[i] = new Sprite(texture, new Rect(0, 0, 16, 16), Vector2.Zero, pixelsPerUnit: 1);
            looks[i] = new Material(Material.Sprite.Shader);
        }
        var items = new Transform[count];
        for (var i = 0; i < count; i++)
        {
            var item = new SceneObject("quad").Add<SpriteRenderer>();
            (item.Sprite, item.SharedMaterial) = (sprites[i % materials], looks[i % materials]);
            items[i] = item.Transform;
        }
        var frame = 0;
        var result = FrameRates.Measure(() =>
        {
            frame++;
            for (var i = 0; i < count; i++) items[i].LocalPosition = new Vector3(Place(i, frame), 0);
            Host.RunFrame();
        });
        // Keeps a run that drew nothing from counting as a fast one. It must come before
        // Host.Stop, while the last frame can still be taken.
        if (!Screenshot.Take().Pixels.Contains(new Color32(0, 200, 100))) throw new InvalidOperationException("Nothing was drawn");
        Host.Stop();
        s_window.UseContext(false);                 // Raylib takes another one, which SDL doesn't notice
        return result;
    }

    static FrameRates Theirs(int count, int materials)
    {
        Ray.SetTraceLogLevel(TraceLogLevel.Error);
        Ray.InitWindow(Width, Height, "Benchmark");
        // InitWindow returns nothing, so a failure shows only here.
        if (!Ray.IsWindowReady()) throw new InvalidOperationException("Raylib can't open a window");
        var textures = new Texture2D[materials];
        for (var i = 0; i < materials; i++)
        {
            // The same size and colours as in Ours, so that both sides fill the same pixels.
            textures[i] = Ray.LoadTextureFromImage(Ray.GenImageColor(16, 16, new Raylib_cs.Color(i * 10, 200, 100, 255)));
            Ray.SetTextureFilter(textures[i], Raylib_cs.TextureFilter.Bilinear);         // as ours
        }
        var frame = 0;
        var result = FrameRates.Measure(() =>
        {
            frame++;
            Ray.BeginDrawing();
            Ray.ClearBackground(Raylib_cs.Color.Black);
            for (var i = 0; i < count; i++) Ray.DrawTextureV(textures[i % materials], Place(i, frame), Raylib_cs.Color.White);
            Ray.EndDrawing();
        });
        Ray.CloseWindow();
        return result;
    }

    /// <summary>
    /// Moves a quad by one pixel across and two along the height per frame, and starts again from 0
    /// at the edge. Quad 40 in frame 5 is at (1485 % 1334, 2450 % 750) = (151, 200). It reckons in
    /// integers, so quads stay on whole pixels.
    /// </summary>
    static Vector2 Place(int quad, int frame) => new((quad * 37 + frame) % Width, (quad * 61 + frame * 2) % Height);
}
