/*
 * Counts draws, uploaded vertices and quads with a recording GPU to check that the canvas cache
 * does little work and keeps tree order. Draw clears the recorder and runs one frame, so the
 * counts read after it belong to that frame alone. The tests cover batching, uploads after single
 * edits, blocks that merge and split, snapping of text to pixels, and sprites after random edits.
 */
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tests.Drawing;
using Engine.UI;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using Xunit;

namespace Engine.Tests.UI;

/// <summary>What a frame costs the GPU. CanvasEditTests checks that the cached picture is the right one.</summary>
public sealed class CanvasCacheTests : CanvasScene
{
    readonly RecordingGpu _gpu = new();

    protected override HostOptions Options => base.Options with { Gpu = _gpu };

    void Draw()
    {
        _gpu.Reset();
        Frame();
    }

    [Fact]
    public void Cells_of_background_icon_and_label_share_their_draws()
    {
        var icon = new Sprite(new Texture(16, 16));
        for (var i = 0; i < 200; i++)
        {
            var cell = Add<Image>("cell", i, 0, 60, 60).Transform;
            Add<Image>("icon", 0, 0, 16, 16, cell).Sprite = icon;
            Add<Text>("label", 0, 0, 60, 30, cell).Content = "x";
        }
        Draw();
        Assert.Equal(600, _gpu.Quads.Count);
        // The 200 cells have three kinds of content, interleaved in tree order. Drawn strictly in
        // that order they would switch textures again and again, so the limit of 4 holds only if
        // draws are shared across cells.
        Assert.InRange(_gpu.Draws, 1, 4);
    }

    [Fact]
    public void Only_the_neighbourhood_of_a_change_is_uploaded()
    {
        var images = Enumerable.Range(0, 1000).Select(i => Add<Image>("image", i, 0, 10, 10)).ToList();
        var group = Add<CanvasGroup>("group", 0, 0, 10, 10);
        Add<Text>("text", 0, 0, 100, 100, group.Transform).Content = "text";
        images.AddRange(Enumerable.Range(0, 1000).Select(i => Add<Image>("image", i, 0, 10, 10)));
        // One change for each way to touch the canvas: colour, position, group alpha, removal,
        // insertion and order. They are spread over the list so that different stretches of it are
        // affected.
        Action[] changes =
        [
            () => images[5].Color = Color.Black,
            () => images[700].RectTransform.AnchoredPosition += Vector2.One,
            () => group.Alpha = 0.5f,
            () => images[1200].SceneObject.Active = false,
            () => Add<Image>("new", 0, 0, 10, 10, images[1500].Transform),
            () => images[1800].Transform.SiblingIndex++,
        ];
        Draw();
        foreach (var change in changes)
        {
            change();
            Draw();
            // The limit is 300 quads of about 2000. At least one vertex must be uploaded, or the
            // change was missed.
            Assert.InRange(_gpu.UploadedVertices, 1, 4 * 300);
            // A frame without changes must upload nothing.
            Draw();
            Assert.Equal(0, _gpu.UploadedVertices);
        }
        Root.SceneObject.DestroyNow();
        // The geometry is released with the canvas, without waiting for a frame.
        Assert.Equal(0, _gpu.GeometryCount);
    }

    [Fact]
    public void Blocks_merge_and_split_as_a_canvas_empties_and_fills()
    {
        var images = Enumerable.Range(0, 600).Select(i => Add<Image>("image", i, 0, 2, 2)).ToArray();
        var shuffled = images.ToArray();
        new Random(1).Shuffle(shuffled);
        // The first pass switches the images off one by one, the second on again, in the same
        // random order.
        foreach (var image in shuffled.Concat(shuffled))
        {
            image.Enabled = !image.Enabled;
            Draw();
            // Image i stands at x = i and is 2 wide, so its left edge plus 1 gives its position.
            // Comparing sequences checks that none is missing and that the order is kept.
            Assert.True(images.Where(i => i.Enabled).Select(i => i.Transform.Position.X)
                .SequenceEqual(_gpu.Quads.Select(quad => quad.Min.X + 1)));
            // The allowed draws fall with the number of quads: 600 quads may take 6, 100 just one.
            // Blocks that stayed apart while emptying would exceed this.
            Assert.InRange(_gpu.Draws, 0, _gpu.Quads.Count / 112 + 1);
        }
    }

    [Fact]
    public void A_text_snaps_to_the_pixels_when_it_or_the_camera_comes_to_rest()
    {
        var text = Add<Text>("text", 0, 0, 100, 100);
        text.Content = "x";
        Draw();
        var start = _gpu.Quads[0].Min.X;
        text.RectTransform.AnchoredPosition = new Vector2(10.25f, 0);
        // Each call draws a frame, from left to right: the first shows the text where it was put,
        // the second, with nothing moving, snaps it to the whole pixel.
        Assert.Equal((10.25f, 10f), (Shift(), Shift()));
        Camera.Transform.LocalPosition += new Vector3(0.5f, 0, 0);
        // Moving the camera by half a unit moves the pixel grid with it, so the nearest place for
        // 10.25 is now 10.5.
        Assert.Equal(10.5f, Shift());

        float Shift()
        {
            Draw();
            return _gpu.Quads[0].Min.X - start;
        }
    }

    [Fact]
    public void Sprites_are_drawn_in_tree_order_after_any_edit()
    {
        var random = new Random(1);
        var sprite = new Sprite(new Texture(1, 1));
        var all = new List<Transform> { Root };
        for (var step = 0; step < 600; step++)
        {
            // Destroyed objects compare equal to null and must go before one is picked.
            all.RemoveAll(item => item == null);
            Transform item = all[random.Next(all.Count)], other = all[random.Next(all.Count)];
            // The root gets new children but is not moved, hidden or destroyed.
            switch (item == Root ? 0 : random.Next(9))
            {
                case < 4:
                    var renderer = new SceneObject("sprite", item) { Layer = Layers.UI }.Add<SpriteRenderer>();
                    {
                        renderer.Sprite = sprite;
                        // The colour encodes the step, so each sprite can be told from the others:
                        // step 125 gives red 25 / 50 and green 2 / 12.
                        renderer.Color = new Color(step % 50 / 50f, step / 50 / 12f, 0);
                    }
                    all.Add(renderer.Transform);
                    break;
                // Moving an item below its own descendant would make a loop in the tree, so such a
                // pick does nothing.
                case 4 or 5 when !other.IsBelow(item): item.SetParent(other); break;
                case 6: item.SiblingIndex = random.Next(4); break;
                case 7: item.SceneObject.Active = !item.SceneObject.Active; break;
                case 8 when item.ChildCount == 0: item.SceneObject.DestroyNow(); break;
            }
            // Two of three steps draw nothing, so several edits often pile up before the next
            // frame.
            if (random.Next(3) > 0) continue;
            Draw();
            var expected = new List<SpriteRenderer>();
            Root.SceneObject.GetAllBelow(expected);
            Assert.Equal(expected.Select(r => (Color32)r.Color), _gpu.Quads.Select(quad => quad.Color));
        }
    }
}
