using System.Numerics;
using Engine.Devices;
using Engine.Objects;
using Engine.UI;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using Xunit;

namespace Engine.Tests.UI;

public sealed class CanvasTests : CanvasScene
{
    [Theory]
    [InlineData(1334, 750, 1334, 750, 1)]
    [InlineData(2400, 1080, 1666.67f, 750, 1)]
    [InlineData(1024, 768, 1334, 1000.5f, 0.7496f)]
    public void The_canvas_fills_the_screen(int width, int height, float unitsWide, float unitsHigh, float scale)
    {
        Restart(width, height);
        Assert.Equal(unitsWide, Root.Rect.Width, 0.01f);
        Assert.Equal(unitsHigh, Root.Rect.Height, 0.01f);
        Assert.Equal(scale, Root.LocalScale.X, 0.0001f);
        Assert.Equal(width / unitsWide, Canvas.ScaleFactor, 0.0001f);
        Assert.Equal(Vector3.Zero, Root.Position);

        var corners = new Vector3[4];
        Root.GetWorldCorners(corners);
        var corner = Camera.WorldToScreen(corners[2]);
        Assert.True(Vector2.Distance(new Vector2(width, height), new Vector2(corner.X, corner.Y)) < 0.01f, corner.ToString());
        Assert.True(Root.TryGetLocalPoint(new Vector2(width, 0), Camera, out var local));
        Assert.True(Vector2.Distance(new Vector2(unitsWide, -unitsHigh) / 2, local) < 0.01f, local.ToString());
    }

    [Fact]
    public void A_resized_window_gets_texts_of_its_own_resolution_in_the_same_layout()
    {
        var text = Add<Text>("text", 0, 0, 300, 40);
        text.Content = "Quillarbet";
        Frame();
        var width = text.PreferredWidth;
        var extent = Root.Rect.Size;
        for (var frame = 0; frame < 20; frame++)
        {
            Screen.Fit(Screen.Width * 2, Screen.Height * 3);
            Canvas.ForceUpdate();
        }
        Assert.Equal(2 * Canvas.ScaleFactor, text.PixelsPerUnit, 0.001f);
        Assert.Equal((extent, 1), (Root.Rect.Size, (int)MathF.Round(text.PreferredWidth / width)));
    }

    [Fact]
    public void Masks_tell_graphics_what_is_left()
    {
        var outer = Add<RectMask>("outer", 0, 0, 200, 200);
        outer.Padding = new Vector4(10, 0, 0, 0);
        var content = Add<Image>("content", 0, 0, 200, 1000, outer.Transform).RectTransform;
        var inner = Add<RectMask>("inner", 50, 0, 100, 100, content);
        var item = Add<Clipped>("item", 0, 0, 0, 0, inner.Transform);
        item.SceneObject.Add<Canvas>();
        Frame();
        Assert.Equal([(new Rect(0, -50, 100, 100), true)], item.Told);
        Frame();
        content.AnchoredPosition = new Vector2(0, 80);          // scrolled half out
        Frame();
        Assert.Equal((new Rect(0, 30, 100, 70), true), item.Told[^1]);
        content.AnchoredPosition = new Vector2(0, 180);
        Frame();
        Assert.Equal((0, true), (item.Told[^1].Rect.Height, item.Told[^1].Valid));
        inner.StateChanged();
        Frame();
        outer.Enabled = false;
        inner.Enabled = false;
        Frame();
        Assert.Equal(5, item.Told.Count);
        Assert.False(item.Told[^1].Valid);
    }

    [Fact]
    public void A_canvas_takes_the_place_of_another()
    {
        Expect("'plain' has a Canvas but no rectangle");
        new SceneObject("plain").Add<Canvas>();             // and does no harm to the others
        var layer = Add<Canvas>("layer", 0, 0, 100, 100);
        var image = Add<Image>("image", 0, 0, 100, 100, layer.Transform);
        layer.Destroy();
        var other = layer.SceneObject.Add<Canvas>();
        Frame();
        image.Color = Color.Black;
        Frame();
        Assert.Same(other, image.Canvas);
    }

    [Fact]
    public void A_canvas_where_nothing_changes_builds_and_allocates_nothing()
    {
        var counting = new List<Counting>();
        for (var i = 0; i < 2000; i++)
        {
            if (i % 4 == 0) Add<Text>("text", 0, 0, 100, 20).Content = "Text " + i;
            else counting.Add(Add<Counting>("image", i % 40, i / 40, 10, 10));
        }
        Frames(3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(10);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.All(counting, c => Assert.Equal(1, c.Builds));
        counting[7].Color = Color.Black;
        Frame();
        Assert.Equal(1501, counting.Sum(c => c.Builds));
    }

    [Fact]
    public void Forced_updates_are_done_when_the_call_returns()
    {
        var text = Add<Text>("text", 0, 0, 100, 100);
        text.Content = "two\nlines";
        Canvas.ForceUpdate();
        Assert.Equal(2, text.Generator.Lines.Length);
    }

    /// <summary>Listeners run within the call that marks the graphic, and may change it.</summary>
    [Fact]
    public void Listeners_of_dirty_vertices_may_change_the_text()
    {
        var text = Add<Text>("text", 0, 0, 100, 100);
        var calls = 0;
        text.VerticesDirtied += () =>
        {
            calls++;
            text.Content = text.Content.Replace(' ', '\u00a0');
        };
        text.Content = "a b";
        Assert.Equal(("a\u00a0b", 2), (text.Content, calls));
    }

    [Fact]
    public void Modifiers_see_the_whole_mesh_in_their_order()
    {
        var text = Add<Text>("text", 0, 0, 100, 100);
        text.SceneObject.Add<Shadow>();
        var effect = text.SceneObject.Add<Recorder>();
        text.SceneObject.Add<Outline>();
        text.Content = "a <b>b</b>";
        Frame();
        Assert.Equal(2 * 4 * text.Content.Length, effect.Seen);
        text.Get<Shadow>()!.Enabled = false;
        Frame();
        Assert.Equal(4 * text.Content.Length, effect.Seen);
    }

    [Fact]
    public void A_canvas_may_be_hidden_by_a_callback_of_the_resized_screen()
    {
        var popup = Add<Canvas>("popup", 0, 0, 10, 10);
        var image = Add<Counting>("image", 0, 0, 10, 10);
        Frame();
        image.VerticesDirtied += () => popup.SceneObject.Active = false;
        Camera.Viewport = new Rect(0, 0, 0.5f, 0.5f);
        Frame();
        Assert.Equal((2, false), (image.Builds, popup.IsOn));
    }

    [Fact]
    public void A_text_that_moves_to_another_canvas_is_drawn_at_that_ones_scale()
    {
        Restart(2668, 1500);
        var text = Add<Text>("text", 0, 0, 100, 100, RectTransform.Create("window"));
        text.Content = "x";
        var small = GlyphHeight();
        text.Transform.Parent!.SetParent(Root, keepWorld: false);
        Assert.InRange(GlyphHeight() / small, 1.4f, 2.5f);

        float GlyphHeight()
        {
            Frame();
            return MathF.Abs(text.Generator.Vertices[2].Position.Y - text.Generator.Vertices[0].Position.Y);
        }
    }

    [Fact]
    public void Meshes_can_be_read_as_triangles()
    {
        var mesh = new MeshBuilder();
        mesh.AddQuad(Vector2.Zero, Vector2.One, Color.White, Vector2.Zero, Vector2.One);
        var stream = new List<UIVertex>();
        mesh.GetStream(stream);
        Assert.Equal([new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 1, 0), new(1, 0, 0), new(0, 0, 0)], stream.Select(v => v.Position));
    }

    sealed class Counting : Image
    {
        public int Builds;

        protected override void OnPopulateMesh(MeshBuilder mesh)
        {
            Builds++;
            base.OnPopulateMesh(mesh);
        }
    }

    sealed class Clipped : Graphic
    {
        public readonly List<(Rect Rect, bool Valid)> Told = [];

        protected internal override void SetClipRect(Rect rect, bool valid) => Told.Add((rect, valid));
    }

    sealed class Recorder : Behaviour, IMeshModifier
    {
        public int Seen;

        public void ModifyMesh(MeshBuilder mesh) => Seen = mesh.Count;
    }
}
