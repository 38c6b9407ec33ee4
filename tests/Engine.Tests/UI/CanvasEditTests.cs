/*
 * Compares the cached canvas with a slow reference. Each frame applies one to four random edits,
 * draws through a recording GPU, and checks the quads and the ray hits against what Expected
 * collects by walking the tree. Edits supplies the possible changes, while Create keeps the number
 * of objects up after deletions. A change to the rules for canvases, groups, masks or hits has to
 * be made in the walk too, or the two will disagree.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tests.Drawing;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Pointers;
using Engine.UI.Texts;
using Xunit;
using Quad = Engine.Tests.Drawing.RecordingGpu.Quad;

namespace Engine.Tests.UI;

/// <summary>
/// Edits a canvas at random and compares each frame with what a plain walk of the tree, without any cache, says it should show.
/// All positions are whole numbers, so the two agree exactly.
/// </summary>
public sealed class CanvasEditTests : CanvasScene
{
    readonly RecordingGpu _gpu = new();
    readonly List<RectTransform> _all = [];
    readonly Sprite[] _sprites = [NewSprite(), NewSprite(), NewSprite()];
    readonly Material[] _materials = [NewMaterial(), NewMaterial()];
    Random _random = null!;

    protected override HostOptions Options => base.Options with { Gpu = _gpu };

    [Theory]
    [InlineData(1, 20, 1500)]
    [InlineData(2, 60, 1000)]
    [InlineData(3, 1500, 200)]          // many blocks, which split and merge
    public void Every_frame_shows_what_the_tree_says(int seed, int objects, int frames)
    {
        _random = new Random(seed);
        Root.SceneObject.Add<CanvasRayCaster>();
        Camera.SceneObject.Tag = Tag.MainCamera;        // for canvases that become roots
        var edits = Edits();
        for (var frame = 0; frame < frames; frame++)
        {
            var done = new List<int>();
            for (var count = _random.Next(4); count >= 0; count--)
            {
                // Must come before picking, as an earlier edit may have destroyed objects along
                // with their subtrees. The loop after it fills the list up again.
                _all.RemoveAll(rect => rect == null);
                while (_all.Count < objects) Create(_all.Count == 0 || _random.Next(12) == 0 ? Root : Pick(_all));
                // Noted so that a failure can name the edits of its frame by their index.
                done.Add(_random.Next(edits.Length));
                edits[done[^1]](_random.Next(4) == 0 ? _all[_random.Next(10)] : Pick(_all));       // the oldest have the largest subtrees
            }
            _gpu.Reset();
            Frame();
            var (quads, hits) = Expected();
            // The canvas may draw quads that lie wholly outside their clip rectangle. They can't
            // be seen, so they don't count on either side.
            var drawn = _gpu.Quads.FindAll(IsVisible);
            // The length of the common beginning, which is also the index of the first quad that
            // differs. Both lists must be exactly this long.
            var same = quads.Zip(drawn).TakeWhile(pair => pair.First == pair.Second).Count();
            Assert.True(same == quads.Count && same == drawn.Count,
                $"Frame {frame}, edits {string.Join(", ", done)}, quad {same}: "
                    + $"{quads.ElementAtOrDefault(same)} expected, {drawn.ElementAtOrDefault(same)} drawn");
            var found = new List<UIHit>();
            // This screen point corresponds to (0.5, 0.5) in the canvas. Edges lie on whole
            // numbers, so the half keeps the point off them.
            UIRays.Cast(new Vector2(667.5f, 375.5f), found);
            // Hits are compared as sets, so their order isn't checked against the walk; the next
            // line checks that the nearest one comes first.
            Assert.Equal(hits.ToHashSet(), found.Select(hit => hit.Graphic!).ToHashSet());
            Assert.Same(found.FirstOrDefault().Graphic, UIRays.Nearest(new Vector2(667.5f, 375.5f)).Graphic);
        }
    }

    /// <summary>
    /// Each edit must be harmless on any object: it does nothing if the component is missing, and a
    /// new parent below the object itself is replaced by the root. Repeating a value is fine, as an
    /// edit without effect must not disturb the cache either.
    /// </summary>
    Action<RectTransform>[] Edits() =>
    [
        rect => Create(rect).SiblingIndex = _random.Next(3),
        rect => rect.SceneObject.DestroyNow(),
        rect => rect.SceneObject.Active = _random.Next(3) > 0,
        rect => rect.SiblingIndex = _random.Next(rect.Parent?.ChildCount ?? 1),
        rect => rect.SetParent(Pick(_all) is var parent && parent.IsBelow(rect) ? Root : parent, keepWorld: false),
        rect => rect.SetParent(_random.Next(3) == 0 ? null : Root, keepWorld: false),
        rect => rect.AnchoredPosition = Place(),
        rect => rect.SizeDelta = Size(),
        rect => rect.SceneObject.Layer = _random.Next(3) == 0 ? 0 : Layers.UI,
        rect => rect.Get<Graphic>()?.Color = new Color(_random.NextSingle(), 0, 0),
        rect => rect.Get<Graphic>()?.Alpha = _random.Next(3) / 2f,
        rect => rect.Get<Graphic>()?.Enabled = _random.Next(3) > 0,
        rect => rect.Get<Graphic>()?.RaycastTarget = _random.Next(2) > 0,
        rect => rect.Get<Graphic>()?.Material = Pick(_materials),
        rect => rect.Get<Image>()?.Sprite = Pick(_sprites),
        rect => rect.Get<RawImage>()?.Texture = Pick(_sprites).Texture,
        rect => rect.Get<Text>()?.Content = "n" + _random.Next(100),
        rect => rect.SceneObject.GetOrAdd<CanvasGroup>().Alpha = _random.Next(1, 5) / 4f,
        rect => rect.SceneObject.GetOrAdd<CanvasGroup>().BlocksRaycasts = _random.Next(2) > 0,
        rect => rect.SceneObject.GetOrAdd<RectMask>().Padding = new Vector4(_random.Next(5)),
        rect =>
        {
            rect.SceneObject.GetOrAdd<CanvasRayCaster>();
            var canvas = rect.SceneObject.GetOrAdd<Canvas>();
            canvas.OverrideSorting = _random.Next(2) == 0;
            // Three possible orders make ties frequent, and ties must fall back on tree order.
            canvas.SortingOrder = _random.Next(-1, 2);
        },
        rect => Pick(_all.Select(Modifier).OfType<Behaviour>().ToList())?.Enabled = _random.Next(2) > 0,
        rect => Pick(_all.Select(Modifier).OfType<Behaviour>().ToList())?.DestroyNow(),
        _ => Replace(_sprites, NewSprite(), sprite => _random.Next(2) == 0 ? sprite : sprite.Texture),
        _ => Replace(_materials, NewMaterial(), material => material),
        _ => Pick(_materials).Shader = Shader.Require(_random.Next(2) == 0 ? "UI/Default" : "Sprites/Default"),
        _ => Canvas.ForceUpdate(),
        _ => GlyphAtlas.Shared.Clear(),
    ];

    /// <summary>
    /// May return null, which the callers filter out with OfType.
    /// </summary>
    Behaviour? Modifier(RectTransform rect) =>
        _random.Next(3) switch { 0 => rect.Get<Canvas>(), 1 => rect.Get<RectMask>(), _ => rect.Get<CanvasGroup>() };

    void Replace<T>(T[] assets, T fresh, Func<T, Asset> victim)
    {
        var index = _random.Next(assets.Length);
        // The asset is destroyed while graphics may still use it, so the canvas has to notice. The
        // array gets a fresh one so that later edits don't hand out the dead one.
        victim(assets[index]).DestroyNow();
        assets[index] = fresh;
    }

    RectTransform Create(Transform parent)
    {
        var rect = RectTransform.Create("item", parent);
        rect.AnchoredPosition = Place();
        rect.SizeDelta = Size();
        // Of six numbers, one gives a text, one a raw image and three an image. The sixth leaves a
        // bare object, which matters as a parent.
        switch (_random.Next(6))
        {
            case 0: rect.SceneObject.Add<Text>().Content = "ab"; break;
            case 1: rect.SceneObject.Add<RawImage>(); break;
            case < 5: rect.SceneObject.Add<Image>().Sprite = Pick(_sprites); break;
        }
        _all.Add(rect);
        return rect;
    }

    /// <summary>
    /// An empty list gives null for reference types, which the edits pass over with a null check.
    /// </summary>
    T Pick<T>(IReadOnlyList<T> items) => items.Count == 0 ? default! : items[_random.Next(items.Count)];

    Vector2 Place() => new(_random.Next(-40, 40), _random.Next(-40, 40));

    /// <summary>
    /// Doubled so that half of a size is a whole number too, which keeps the edges on whole
    /// numbers.
    /// </summary>
    Vector2 Size() => new Vector2(_random.Next(15, 50), _random.Next(15, 50)) * 2;

    static Sprite NewSprite() => new(new Texture(4, 4));

    static Material NewMaterial() => new(Shader.Require("UI/Default"));

    /// <summary>
    /// A default clip means none. Otherwise the overlap must have an area: a quad from 0 to 10 and
    /// a clip from 10 to 20 merely touch, as 10 &lt; 10 is false.
    /// </summary>
    static bool IsVisible(Quad quad) => quad.Clip == default
        || Math.Max(quad.Min.X, quad.Clip.X) < Math.Min(quad.Max.X, quad.Clip.Z)
            && Math.Max(quad.Min.Y, quad.Clip.Y) < Math.Min(quad.Max.Y, quad.Clip.W);

    // ---- the reference

    /// <summary>The visible quads in drawing order, and the graphics under the point (0.5, 0.5).</summary>
    (List<Quad> Quads, List<Graphic> Hits) Expected()
    {
        var layers = new List<(int Order, List<Quad> Quads)>();
        var hits = new List<Graphic>();
        // A root starts without a quad list, which means outside any canvas. The hit area starts
        // as the unit square around the tested point.
        foreach (var root in Scenes.Scene.Roots) Walk((RectTransform)root, null, null, new Rect(0, 0, 1, 1), 1, true);
        // OrderBy is stable, so canvases of equal order stay in the order in which the walk met
        // them.
        return ([.. layers.OrderBy(layer => layer.Order).SelectMany(layer => layer.Quads).Where(IsVisible)], hits);

        // Visits a parent before its children, so children are drawn over it. What a branch
        // changes is passed down by value and doesn't reach its siblings, except for the quad
        // list, which is shared within a layer.
        void Walk(RectTransform rect, List<Quad>? quads, Rect? clip, Rect hitArea, float alpha, bool takesRays)
        {
            if (!rect.SceneObject.Active) return;
            if (rect.Get<Canvas>() is { } canvas)
            {
                // Hides the whole subtree, nested canvases included.
                if (!canvas.Enabled || rect.SceneObject.Layer != Layers.UI) return;
                // A nested canvas without its own sorting goes on adding to the list of the one
                // above. One that overrides it gets a new list but keeps the clip, alpha and hit
                // area from above.
                if (quads == null || canvas.OverrideSorting)
                {
                    quads = [];
                    layers.Add((canvas.SortingOrder, quads));
                }
            }
            // Groups have no effect outside a canvas.
            if (quads != null && rect.Get<CanvasGroup>() is { Enabled: true } group)
            {
                alpha *= group.Alpha;
                takesRays &= group.BlocksRaycasts;
            }
            // Adding the position to the local rectangle is enough, as no edit rotates or scales.
            var area = new Rect(rect.Position.X + rect.Rect.X, rect.Position.Y + rect.Rect.Y, rect.Rect.Width, rect.Rect.Height);
            // A mask clips the children and not the graphic on its own object, which is why that
            // graphic still gets the outer clip below.
            var inner = quads != null && rect.Get<RectMask>() is { Enabled: true } mask
                ? area.Inset(mask.Padding).Intersect(clip ?? area)
                : clip;
            // For hits it is different: the mask also limits the graphic on its own object, and it
            // counts even outside a canvas.
            hitArea = rect.Get<RectMask>() is { Enabled: true } filter ? area.Inset(filter.Padding).Intersect(hitArea) : hitArea;
            if (quads != null && rect.Get<Graphic>() is { Enabled: true } graphic)
            {
                if (alpha * graphic.Alpha > 0 && clip is not ({ Width: <= 0 } or { Height: <= 0 }))
                    quads.AddRange(QuadsOf(graphic, area, alpha * graphic.Alpha,
                        clip is { } c ? new Vector4(c.Min, c.XMax, c.YMax) : default));
                // Alpha plays no part here, so a fully transparent graphic can still be hit.
                if (takesRays && graphic.RaycastTarget && area.Intersect(hitArea).Contains(new Vector2(0.5f))) hits.Add(graphic);
            }
            for (var i = 0; i < rect.ChildCount; i++) Walk((RectTransform)rect.Child(i), quads, inner, hitArea, alpha, takesRays);
        }
    }

    static List<Quad> QuadsOf(Graphic graphic, Rect area, float alpha, Vector4 clip)
    {
        // Rounds to the nearest byte: an alpha of 0.5 gives 127.5 + 0.5, so 128.
        var color = (Color32)graphic.Color with { A = (byte)(255 * alpha + 0.5f) };
        // A missing or destroyed texture is drawn as white.
        var texture = (graphic.MainTexture.OrNull() ?? Texture.White).Number;
        if (graphic is not Text text) return [new Quad(area.Min, area.Max, color, default, texture, clip)];
        // The vertices read below must be those of this frame, so the generator may not be out of
        // date.
        Assert.False(text.Generator.IsStale);
        // Empty quads, such as those of undrawn characters, are left out. Positions are relative
        // to the centre of the area, and two opposite corners are enough to find the bounds.
        return [.. text.Generator.Vertices.ToArray().Chunk(4).Where(corners => corners[0].Position != corners[2].Position)
            .Select(corners => new Quad(
            area.Center + Vector2.Min(corners[0].Position, corners[2].Position),
            area.Center + Vector2.Max(corners[0].Position, corners[2].Position),
            color, corners[0].Uv, texture, clip))];
    }
}
