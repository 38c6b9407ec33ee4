using System.Globalization;
using System.Numerics;
using Engine.Devices;
using Engine.Drawing;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Testing;

namespace Engine.Tests.UI;

/// <summary>A running host with a canvas like the client's: reference size 1334 by 750, with its own camera as a child.</summary>
public abstract class CanvasScene : Headless
{
    protected CanvasScene() => Build();

    protected RectTransform Root { get; private set; } = null!;
    protected Camera Camera { get; private set; } = null!;
    protected Canvas Canvas { get; private set; } = null!;

    /// <summary>Starts anew on a screen of another size.</summary>
    protected void Restart(int width, int height)
    {
        Host.Stop();
        Host.Start(Options with { Window = new NoWindow(width, height) });
        Build();
    }

    void Build()
    {
        Root = RectTransform.Create("root");
        Camera = RectTransform.Create("camera", Root).SceneObject.Add<Camera>();
        Camera.Orthographic = true;
        Camera.Size = 375;
        Camera.Near = -500;
        Camera.Far = 500;
        Camera.CullingMask = Layers.Mask("UI");
        Canvas = Root.SceneObject.Add<Canvas>();
        Canvas.Camera = Camera;
        Root.SceneObject.Add<CanvasScaler>().Match = (float)Screen.Width / Screen.Height < 1.7f ? 0 : 1;
    }

    /// <summary>Adds a component on a new rectangle whose centre is at (x, y) from the parent's centre.</summary>
    protected T Add<T>(string name, float x, float y, float width, float height, Transform? parent = null) where T : Component, new()
    {
        var rect = RectTransform.Create(name, parent ?? Root);
        rect.AnchoredPosition = new Vector2(x, y);
        rect.SizeDelta = new Vector2(width, height);
        return rect.SceneObject.Add<T>();
    }

    /// <summary>
    /// Runs one frame with an input event at a position relative to the screen's centre. The prefixes are d (down), m (move), u (up), w
    /// (wheel), rd and ru (right button), l (mouse lost to another window), fd and fu (finger), and fx (finger cancelled).
    /// </summary>
    protected static void Do(string step)
    {
        var kind = step.TrimEnd("-,.0123456789".ToCharArray());
        var place = step[kind.Length..].Split(',').Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray();
        float x = 667 + place[0], y = 375 + place[1];
        Input.Post(kind switch
        {
            "d" => InputEvent.Mouse(InputKind.ButtonDown, x, y),
            "m" => InputEvent.Mouse(InputKind.Move, x, y),
            "u" => InputEvent.Mouse(InputKind.ButtonUp, x, y),
            "rd" => InputEvent.Mouse(InputKind.ButtonDown, x, y, 1),
            "ru" => InputEvent.Mouse(InputKind.ButtonUp, x, y, 1),
            "l" => new InputEvent(InputKind.MouseLost),
            "w" => InputEvent.Mouse(InputKind.Wheel, place[0], place[1]),
            "fd" => InputEvent.Finger(InputKind.FingerDown, 7, x, y),
            "fu" => InputEvent.Finger(InputKind.FingerUp, 7, x, y),
            _ => InputEvent.Finger(InputKind.FingerCancelled, 7, x, y),
        });
        Frame();
    }
}
