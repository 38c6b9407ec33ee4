using System.Numerics;
using Engine;
using Engine.Drawing;
using Xunit;

namespace Visual.Tests;

public sealed class CameraTests : Drawn
{
    /// <summary>
    /// Upper left: a render texture whose camera has a higher depth than the one that shows it; it is upright and has its overlay.
    /// Lower left: clears depth only, so its red cube covers the blue one although it is farther away.
    /// Lower right: clears nothing, so its red cube stays behind the blue one.
    /// Upper right: clears to green, then draws the overlays in list order, whatever their depth.
    /// </summary>
    [Fact]
    public void Cameras_draw_in_order_and_clear_what_they_should()
    {
        var texture = new RenderTexture(80, 60);
        Shapes.Camera(depth: 5, layer: 10).Target = texture;
        Camera.All[0].Background = new Color(0.6f, 0.6f, 0);
        Shapes.Square(new Vector3(-1, 0.7f, 0), Color.White, 0.6f, 10);
        Camera.All[0].Overlays.Add(Overlay(0, 11));
        Shapes.Square(new Vector3(1, -0.7f, 0), new Color(0, 1, 1), 0.6f, 11);

        Shapes.Camera();
        var picture = Shapes.Square(new Vector3(-0.85f, 0.6f, 0), Color.White, 1);
        picture.Sprite = new Sprite(texture, new Rect(0, 0, 80, 60), new Vector2(0.5f), 80);
        foreach (var x in new[] { -0.8f, 0.8f }) Shapes.Cube(new Vector3(x, -0.7f, 0), new Color(0.3f, 0.3f, 1));

        Part(1, ClearMode.Depth, new Rect(0, 0, 0.5f, 0.5f));
        Part(2, ClearMode.Nothing, new Rect(0.5f, 0, 0.5f, 0.5f));
        Shapes.Cube(new Vector3(0.3f, 0.2f, 5), new Color(1, 0, 0), 0.9f).SceneObject.Layer = 12;

        var green = Part(3, ClearMode.Color, new Rect(0.5f, 0.5f, 0.5f, 0.5f));
        green.Background = new Color(0, 0.5f, 0);
        green.CullingMask = 0;
        var gone = Overlay(0, 14);
        green.Overlays.AddRange([Overlay(9, 13), gone, Overlay(1, 14)]);
        gone.SceneObject.DestroyNow();
        Overlay(20, 15);                                           // not in any camera's overlay list
        Shapes.Square(new Vector3(-0.2f, 0.2f, 5), new Color(1, 1, 0), 1, 14);
        Shapes.Square(new Vector3(0.2f, -0.2f, 0), new Color(1, 0, 1), 1, 13);
        Shapes.Square(Vector3.Zero, Color.Black, 2, 15);
        Frame();
        Check("cameras");
    }

    static Camera Part(float depth, ClearMode clear, Rect viewport)
    {
        var camera = Shapes.Camera(depth, 12);
        camera.Clear = clear;
        camera.Viewport = viewport;
        return camera;
    }

    static Camera Overlay(float depth, int layer)
    {
        var camera = Shapes.Camera(depth, layer);
        camera.IsOverlay = true;
        return camera;
    }
}
