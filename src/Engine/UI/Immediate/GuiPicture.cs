using System.Numerics;
using Engine.Devices;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Drawing.Pipeline;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Engine.UI.Immediate;

/// <summary>The boxes and texts that the immediate GUI drew in this frame. They are painted after all cameras, in one draw call.</summary>
static class GuiPicture
{
    /// <summary>A filled box, or a text if it has a layout. Areas are in pixels from the top left.</summary>
    record struct Item(Rect Area, Rect Clip, Color Color, TextGenerator? Layout = null, string Text = "", TextSettings Settings = default);

    static readonly List<Item> s_items = [];
    static readonly List<TextGenerator> s_layouts = [];         // the nth text of each frame reuses the nth layout
    static Painter? s_painter;
    static int s_textCount;

    public static IEnumerable<string> Texts =>
        s_items.Where(static item => item.Layout != null && item.Clip != default).Select(static item => item.Text);

    public static void Clear()
    {
        s_items.Clear();
        s_textCount = 0;
    }

    public static void AddBox(Rect area, Rect clip, Color color) => s_items.Add(new Item(area, clip, color));

    /// <summary>Lines are neither wrapped nor cut at the area, which only aligns them. Returns the layout.</summary>
    public static TextGenerator AddText(Rect area, Rect clip, string text, in GuiStyle style)
    {
        if (s_textCount == s_layouts.Count) s_layouts.Add(new TextGenerator());
        var layout = s_layouts[s_textCount++];
        var settings = new TextSettings
        {
            FontSize = style.FontSize, Anchor = style.Anchor, Extents = area.Size, Pivot = Vector2.UnitY, HorizontalOverflow = true,
            VerticalOverflow = true,
        };
        layout.Generate(text, settings);
        s_items.Add(new Item(area, clip, style.Color, layout, text, settings));
        return layout;
    }

    public static void Paint()
    {
        if (s_items.Count == 0 || Host.Window.Minimised) return;
        var painter = s_painter ??= new Painter();
        foreach (var item in s_items)
        {
            if (item.Layout == null) AddQuad(item.Area, item.Clip, item.Color, CanvasBatcher.SampleNothing);
            else
            {
                item.Layout.Generate(item.Text, item.Settings);         // again only if the glyph atlas has changed meanwhile
                // The shadow keeps it readable on any ground.
                AddGlyphs(item, Vector2.One, Color.Black.WithAlpha(0.8f * item.Color.A));
                AddGlyphs(item, Vector2.Zero, item.Color);
            }
        }
        GlyphAtlas.Shared.Upload();
        Globals.Values.SetTexture(CanvasBatcher.GlyphTexture, GlyphAtlas.Shared.Texture);
        Graphics.DrawnInto = null;
        Graphics.Gpu.UseTarget(0, new PixelArea((int)Screen.Area.X, (int)Screen.Area.Y, (int)Screen.Area.Width, (int)Screen.Area.Height));
        painter.Finish(Matrix4x4.CreateOrthographicOffCenter(0, Screen.Width, Screen.Height, 0, -1, 1));
        painter.Draw(new DrawFilter(null, QueueRange.All), ..);
        painter.Clear();
    }

    static void AddGlyphs(in Item item, Vector2 shift, Color color)
    {
        var origin = Vector2.Round(item.Area.Min) + shift;
        for (var corners = item.Layout!.Vertices; corners.Length > 0; corners = corners[4..])
        {
            var first = corners[0];
            var last = corners[2];

            // In a layout y grows upwards, but on the screen downwards.
            var topLeft = origin + new Vector2(first.Position.X, -first.Position.Y);
            var bottomRight = origin + new Vector2(last.Position.X, -last.Position.Y);
            var area = Rect.FromEdges(topLeft.X, topLeft.Y, bottomRight.X, bottomRight.Y);
            AddQuad(area, item.Clip, color, CanvasBatcher.SampleGlyphs, first.Uv, corners[1].Uv - first.Uv, corners[3].Uv - first.Uv);
        }
    }

    /// <summary>Adds the part of a quad inside the clip. Its texture coordinates start at uv and run along the two vectors.</summary>
    static void AddQuad(Rect area, Rect clip, Color color, float source, Vector2 uv = default, Vector2 across = default,
        Vector2 down = default)
    {
        var seen = area.Intersect(clip);
        if (seen.Width <= 0 || seen.Height <= 0) return;
        ReadOnlySpan<Vector2> points = [new(seen.XMin, seen.YMax), seen.Min, new(seen.XMax, seen.YMin), seen.Max];
        var vertices = s_painter!.Quad(new Look(Graphic.DefaultMaterial));
        for (var i = 0; i < 4; i++)
        {
            var share = (points[i] - area.Min) / area.Size;
            vertices[i] = new Vertex(new Vector3(points[i], 0), color, uv + across * share.X + down * share.Y, new Vector2(source, 0));
        }
    }
}
