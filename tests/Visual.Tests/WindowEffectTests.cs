/*
 * Draws one scene in three states and checks a picture of each: the window under its rival,
 * raised, and with its effect layers hidden. The two helpers build the coloured windows and
 * pictures. The states follow from one another, so their order matters.
 */
using System.Numerics;
using Client.UI.Framework;
using Client.UI.Widgets;
using Engine;
using Engine.Objects;
using Engine.Particles;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Xunit;

namespace Visual.Tests;

public sealed class WindowEffectTests : Drawn
{
    /// <summary>A blue window with yellow particles and then a red nested canvas; a green window crosses them.</summary>
    [Fact]
    public void Particles_stay_between_their_canvases_when_the_depth_changes()
    {
        ZVUIManager.Init(null);
        var window = Window("Tale", new Color(0.2f, 0.3f, 0.8f), new Vector2(900, 700), 1000);
        var particles = new SceneObject("particles", window.Transform).Add<ParticleEmitter>();
        particles.Shape = ParticleShape.Box;
        particles.BoxSize = new Vector3(1100, 500, 0);
        // A fixed seed and no speed keep the particles' places the same from run to run, as a
        // compared picture needs.
        particles.Seed = 7;
        particles.Rate = 400;
        particles.StartSpeed = 0;
        particles.StartSize = 50;
        particles.StartColor = new Color(1, 0.8f, 0);
        particles.Play();
        Picture("front", window.Transform, new Color(0.8f, 0.2f, 0.2f), new Vector2(200, 800)).Add<Canvas>().OverrideSorting = true;
        ZVUILayerAdapter.GetAdapter(window.Transform)!.SetAdaptUI(window.Transform.Find("front")!, 1);
        ZVUILayerAdapter.AdaptEffect(window.Transform, 0);
        // At 1250 wide, it reaches beyond the particles' box of 1100 and the blue window's 900, so
        // its order against all three layers shows.
        Window("Ferry", new Color(0.2f, 0.7f, 0.4f), new Vector2(1250, 160), 2000);
        Frames(15);
        Check("window-effect-below");

        window.SetAutoDepth(0, 10);
        Frame(0);
        Check("window-effect-raised");

        ZVUIWindow.SetAdaptLayerShow(window.Transform, false);
        Frame(0);
        Check("window-effect-hidden");
    }

    static ZVUIWindow Window(string plugin, Color color, Vector2 size, int depth)
    {
        // Needs ZVUIManager.Init to have run, since the parent is looked up below the manager's
        // root.
        var window = Picture(plugin + ZVUIManager.WINDOW_END, ZVUIManager.root!.Find("Loading")!, color, size).Add<ZVUIWindow>();
        window.SetStaticDepth(depth);
        return window;
    }

    /// <summary>
    /// Returns the scene object, so that a caller can add a Canvas or a ZVUIWindow to the picture.
    /// </summary>
    static SceneObject Picture(string name, Transform parent, Color color, Vector2 size)
    {
        var image = RectTransform.Create(name, parent).SceneObject.Add<Image>();
        image.Color = color;
        image.RectTransform.SizeDelta = size;
        return image.SceneObject;
    }
}
