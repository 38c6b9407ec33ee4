using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Benchmarks.Measuring;

/// <summary>A canvas that fills the stage, with its camera, and small pictures from one texture to put on it.</summary>
sealed class SampleCanvas
{
    public SampleCanvas()
    {
        var camera = RectTransform.Create("camera", Root).SceneObject.Add<Camera>();
        camera.Orthographic = true;
        camera.Size = Stage.Height / 2f;
        camera.Near = -500;
        camera.Far = 500;
        Root.SceneObject.Add<Canvas>().Camera = camera;
        for (var i = 0; i < 256; i++) Sprite.Texture.Pixels[i] = new Color32((byte)i, 200, 100);
    }

    public RectTransform Root { get; } = RectTransform.Create("canvas");

    public Sprite Sprite { get; } = new(new Texture(16, 16));

    /// <summary>Spreads numbers over the stage, in pixels from its corner.</summary>
    public static Vector2 Place(int number) => new(number * 37 % Stage.Width, number * 61 % Stage.Height);

    public Image AddImage(int number, Transform? parent = null)
    {
        var rect = RectTransform.Create("image", parent ?? Root);
        rect.AnchoredPosition = Place(number) - new Vector2(Stage.Width, Stage.Height) / 2;
        rect.SizeDelta = new Vector2(16);
        var image = rect.SceneObject.Add<Image>();
        image.Sprite = Sprite;
        return image;
    }

    public Image[] AddImages(int count, Transform? parent = null) => [.. Enumerable.Range(0, count).Select(i => AddImage(i, parent))];
}
