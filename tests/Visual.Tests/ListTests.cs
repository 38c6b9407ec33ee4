/*
 * Checks that particles inside a scroll view nested in another are clipped by both views. View
 * builds each one from an image, a mask and a content transform; the inner view hangs in the outer
 * one's content, so scrolling the outer moves the inner and its particles. The result is compared
 * with a picture.
 */
using System.Numerics;
using Client.UI.Framework;
using Client.UI.Widgets.Lists.Scrolling;
using Engine;
using Engine.Objects;
using Engine.Particles;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Xunit;

namespace Visual.Tests;

public sealed class ListTests : Drawn
{
    /// <summary>A blue view holds a green one that is half scrolled out. Its particles show only where both are.</summary>
    [Fact]
    public void Effects_end_at_the_edges_of_both_nested_views()
    {
        ZVUIManager.Init(null);
        var outer = View(ZVUIManager.root!.Find("Loading")!, new Color(0.2f, 0.3f, 0.8f), new Vector2(900, 700));
        outer.Content!.SizeDelta = new Vector2(3000, 700);
        outer.UpdateView(true);
        var inner = View(outer.Content, new Color(0.2f, 0.7f, 0.4f), new Vector2(600, 400));
        var particles = new SceneObject("particles", inner.Transform) { Layer = Layers.UI }.Add<ParticleEmitter>();
        particles.Shape = ParticleShape.Box;
        // The box exceeds the inner view's 600 by 400 on all sides, so unclipped particles would
        // show outside it.
        particles.BoxSize = new Vector3(1000, 800, 0);
        particles.Seed = 7;
        particles.Rate = 400;
        particles.SortingOrder = 1;
        particles.StartSpeed = 0;
        particles.StartSize = 50;
        particles.StartColor = new Color(1, 0.8f, 0);
        particles.SortingLayer = Engine.UI.Canvas.Above(inner.Transform)!.SortingLayer;
        particles.Play();
        Frames(15);
        inner.AddEffectToClip(particles.Transform);
        // The content is 3000 wide in a view of 900, which leaves 2100 to scroll, so 600 is within
        // reach.
        outer.ScrollTo(new Vector2(600, 0));
        // No time passes in this frame, so the scrolled view is drawn with the particles as they
        // were.
        Frame(0);
        Check("list-effect-clipped");
    }

    static ZVUIScrollView View(Transform parent, Color color, Vector2 size)
    {
        var image = RectTransform.Create("view", parent).SceneObject.Add<Image>();
        image.Color = color;
        image.RectTransform.SizeDelta = size;
        // The object stays inactive until its content and clip proxy are set, so nothing that
        // starts on activation finds them missing.
        image.SceneObject.Active = false;
        image.SceneObject.Add<RectMask>();
        var view = image.SceneObject.Add<ZVUIScrollView>();
        view.Content = RectTransform.Create("content", view.Transform);
        view.InitClipProxy();
        image.SceneObject.Active = true;
        return view;
    }
}
