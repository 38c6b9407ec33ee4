using System.Numerics;
using System.Reflection;
using Client.Script;
using Client.Tests.Script;
using Client.UI.Framework;
using Engine;
using Engine.Devices;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Pointers;
using Xunit;

namespace Client.Tests.UI;

/// <summary>The base of tests that need the real UI root.</summary>
public abstract class UITest : Scripted
{
    int _width = 1334, _height = 750;

    protected UITest() => ZVUIManager.Init(null);

    protected override HostOptions Options => base.Options with { Window = _width == 0 ? new NoWindow() : new NoWindow(_width, _height) };

    protected static RectTransform Root => ZVUIManager.root!;

    /// <summary>Starts the program and the UI root again on another screen. The notch is in pixels.</summary>
    protected void UseScreen(int width, int height, int notch = 0)
    {
        _width = width;
        _height = height;
        Restart();
        typeof(ZVUtil).GetField("m_androidNotchHeight", BindingFlags.NonPublic | BindingFlags.Static)!.SetValue(null, notch);
        ZVUIManager.Init(null);
    }

    protected static RectTransform Box(string name, Transform? parent, float width = 100, float height = 100, float x = 0, float y = 0)
    {
        var rect = RectTransform.Create(name, parent);
        rect.SizeDelta = new Vector2(width, height);
        rect.AnchoredPosition = new Vector2(x, y);
        return rect;
    }

    /// <summary>An empty window of the design size, in the upper one of the two start-up layers.</summary>
    private protected static ZVUIWindow Window(string plugin, int depth = 0)
    {
        var window = Box(plugin + ZVUIManager.WINDOW_END, Root.Find("Loading"), 1334, 750).SceneObject.Add<ZVUIWindow>();
        ZVUIManager.SetViewLayer(window.Transform, 1);
        window.Depth = depth;
        return window;
    }

    protected static string ChildNames(Transform parent) =>
        string.Join(' ', Enumerable.Range(0, parent.ChildCount).Select(i => parent.Child(i).Name.Replace(ZVUIManager.WINDOW_END, "")));

    /// <summary>The name of the topmost object at a point, which counts from the middle of the screen.</summary>
    protected static string? HitAt(float x, float y)
    {
        var hits = new List<UIHit>();
        UIRays.Cast(new Vector2(Screen.Width / 2f + x, Screen.Height / 2f + y), hits);
        return hits.FirstOrDefault().SceneObject?.Name;
    }

    /// <summary>Presses and releases the mouse at a point, which counts from the middle of the screen.</summary>
    protected static void Tap(float x, float y)
    {
        Input.Post(InputEvent.Mouse(InputKind.ButtonDown, Screen.Width / 2f + x, Screen.Height / 2f + y));
        Input.Post(InputEvent.Mouse(InputKind.ButtonUp, Screen.Width / 2f + x, Screen.Height / 2f + y));
        Frames(3);
    }

    protected static void Near(float x, float y, Vector2 actual) =>
        Assert.True(Vector2.Distance(new Vector2(x, y), actual) < 0.02f, $"{actual} should be <{x}, {y}>");
}
