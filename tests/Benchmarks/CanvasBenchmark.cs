using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Benchmarks;

/// <summary>A canvas of 2,000 pictures of which one changes in each frame.</summary>
static class CanvasBenchmark
{
    const int Count = 2000, Frames = 100;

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
        FrameRates.Print("canvas", Stage.Ours(BuildOurs), "Raylib, all drawn anew", Stage.Raylib(BuildTheirs));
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
        (camera.Orthographic, camera.Size, camera.Near, camera.Far) = (true, Stage.Height / 2f, -500, 500);
        root.SceneObject.Add<Canvas>().Camera = camera;
        var texture = new Texture(16, 16);
        for (var i = 0; i < 256; i++) texture.Pixels[i] = new Color32((byte)i, 200, 100);
        var sprite = new Sprite(texture);
        var images = new Image[Count];
        for (var i = 0; i < Count; i++)
        {
            var rect = RectTransform.Create("image", root);
            (rect.AnchoredPosition, rect.SizeDelta) = (Place(i) - new Vector2(Stage.Width, Stage.Height) / 2, new Vector2(16));
            images[i] = rect.SceneObject.Add<Image>();
            images[i].Sprite = sprite;
        }
        return images;
    }

    static Action BuildOurs()
    {
        var images = Build();
        var frame = 0;
        return () => Change(images, frame++);
    }

    static Action BuildTheirs()
    {
        var texture = Stage.RaylibTexture(100);
        return () =>
        {
            for (var i = 0; i < Count; i++) Raylib_cs.Raylib.DrawTextureV(texture, Place(i), Raylib_cs.Color.White);
        };
    }

    static Vector2 Place(int i) => new(i * 37 % Stage.Width, i * 61 % Stage.Height);
}
