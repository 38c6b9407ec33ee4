using System.Numerics;
using Engine;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;

namespace Client.UI.Widgets.Texts;

/// <summary>
/// Adds the ellipsis, the emoji and the underlines to the engine's mesh, in which the quad of unit k starts at vertex 4k.
/// The generator's results are in pixels, and the mesh is in canvas units.
/// </summary>
partial class ZVUIImgText
{
    /// <summary>A quad tag stands on the baseline. Its emoji is moved by this share of its size, to sit among the letters.</summary>
    const float FIXED_OFFSET_Y = -0.2f;

    const float ThinnestUnderline = 2.5f;

    static readonly TextGenerator DecoGenerator = new();

    /// <summary>The child that draws the emoji. It is made when the first one is shown.</summary>
    [Setting] public ZVUITextTexture? renderImage;

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        base.OnPopulateMesh(mesh);
        var isCut = Generator.VisibleCount > 0 && Generator.VisibleCount < LaidOut.Length;
        var shown = Ellipsis && isCut ? DrawEllipsis(mesh) : Generator.VisibleCount;
        DrawEmoji(mesh, shown);
        if (!RichText) return;
        foreach (var (start, end) in _processed.Underlines) DrawUnderline(mesh, start, Math.Min(end, shown));
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ClearEmoji();
    }

    /// <summary>The emoji take the new depth when the mesh is rebuilt.</summary>
    protected void SetDrawDepth(int depth)
    {
        if (depth == DrawDepth) return;
        DrawDepth = depth;
        SetVerticesDirty();
    }

    /// <summary>
    /// Puts "…" in the place of the first unit that is cut, or of an earlier one if it needs the room. Returns that unit's index.
    /// </summary>
    int DrawEllipsis(MeshBuilder mesh)
    {
        var scale = PixelsPerUnit;
        var line = Generator.Lines[^1];
        var font = Font.OrNull() ?? Font.BuiltIn;
        var size = BestFit ? (int)MathF.Round(line.Height / (font.Ascent + font.Descent) / scale) : FontSize;

        var settings = new TextSettings
        {
            Font = font, FontSize = size, Style = FontStyle, Scale = scale, HorizontalOverflow = true, VerticalOverflow = true,
        };

        // The space behind the dots has its quad at the pen, which tells the baseline.
        DecoGenerator.Generate("… ", settings);
        var dots = DecoGenerator.Vertices;
        var units = Generator.Units;
        var vertices = mesh.Vertices;

        var index = Generator.VisibleCount;
        var baseline = Generator.Vertices[4 * index].Position.Y;
        var lastStart = RectTransform.Rect.XMax * scale - DecoGenerator.Units[0].Width;
        while (index > Math.Max(line.First, 1) && units[index].X > lastStart) Collapse(vertices, --index);

        var color = EnableEmoji ? Color : ColorNear(index);
        var shift = new Vector2(MathF.Round(units[index].X), baseline - dots[4].Position.Y);
        for (var i = 0; i < 4; i++)
            vertices[4 * index + i] = new Vertex(new Vector3((dots[i].Position + shift) / scale, 0), color, dots[i].Uv);
        return index;
    }

    /// <summary>The colour of the nearest glyph at or before this unit that can be seen.</summary>
    Color ColorNear(int index)
    {
        var glyphs = Generator.Vertices;
        for (var at = 4 * index; at >= 0; at -= 4)
            if (glyphs[at].Color.A > 0 && glyphs[at].Position != glyphs[at + 2].Position) return glyphs[at].Color;
        return Color;
    }

    /// <summary>A quad without area is never drawn. A transparent one would come back under a gradient.</summary>
    static void Collapse(Span<Vertex> vertices, int index) => vertices.Slice(4 * index + 1, 3).Fill(vertices[4 * index]);

    /// <summary>Hands the squares of the quad tags to the child. They keep the text's alpha, but not its colour.</summary>
    void DrawEmoji(MeshBuilder mesh, int shown)
    {
        ClearEmoji();
        if (!RichText || _processed.Images.Count == 0 || EmojiSet is not { } set) return;
        if (renderImage == null) renderImage = InitRenderImage();
        renderImage.Sprite = set.atlas;
        renderImage.Depth = DrawDepth;

        var toChild = RectTransform.Rect.Center - renderImage.RectTransform.Rect.Center;
        foreach (var (frame, index, _) in _processed.Images)
        {
            if (index >= shown) break;
            var corners = mesh.Vertices.Slice(4 * index, 4);
            Vector2 min = corners[3].Position.AsVector2() - toChild, max = corners[1].Position.AsVector2() - toChild;
            if (frame.offset is [var left, var right, var top, var bottom, ..])
            {
                var side = max.Y - min.Y;
                min += new Vector2(left, bottom + FIXED_OFFSET_Y) * side;
                max += new Vector2(right, top + FIXED_OFFSET_Y) * side;
            }
            if (frame.uv.Length >= 4)
                renderImage.imageList.Add((frame, Rect.FromEdges(min.X, min.Y, max.X, max.Y), corners[0].Color.A / 255f));
            Collapse(mesh.Vertices, index);
        }
        renderImage.SetVerticesDirty();
    }

    void ClearEmoji()
    {
        if (renderImage == null || renderImage.imageList.Count == 0) return;
        renderImage.imageList.Clear();
        renderImage.SetVerticesDirty();
    }

    ZVUITextTexture InitRenderImage()
    {
        var rect = RectTransform.Create("__text_img_", Transform);
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.SizeDelta = Vector2.Zero;
        var layer = rect.SceneObject.Add<ZVUITextTexture>();
        layer.RaycastTarget = false;
        return layer;
    }

    /// <summary>
    /// Adds a quad for each line of a span, in the colour of its glyphs. Its edges lie on whole pixels, which keeps it sharp.
    /// </summary>
    void DrawUnderline(MeshBuilder mesh, int start, int end)
    {
        var scale = PixelsPerUnit;
        var thickness = MathF.Max(1, MathF.Round(MathF.Max(FontSize / 10f, ThinnestUnderline) * scale));
        var rightEdge = HorizontalOverflow ? float.MaxValue : RectTransform.Rect.XMax * scale;
        var lines = Generator.Lines;
        var units = Generator.Units;

        for (var line = Generator.LineOf(start); start < end; line++)
        {
            float left = float.MaxValue, right = float.MinValue;
            Color32 color = default;
            for (var stop = line + 1 < lines.Length ? Math.Min(end, lines[line + 1].First) : end; start < stop; start++)
            {
                if (units[start].Width == 0) continue;
                left = MathF.Min(left, units[start].X);
                right = MathF.Max(right, units[start].X + units[start].Width);
                color = Generator.Vertices[4 * start].Color;
            }
            if (left > right) continue;

            var bottom = MathF.Round(lines[line].Top - lines[line].Height);
            var min = new Vector2(MathF.Round(left), bottom);
            var max = new Vector2(MathF.Round(MathF.Min(right, rightEdge)), bottom + thickness);
            var solid = GlyphAtlas.Shared.SolidUv;
            var corners = mesh.AddQuads(1);
            corners[0] = new Vertex(new Vector3(min.X, max.Y, 0) / scale, color, solid);
            corners[1] = new Vertex(new Vector3(max, 0) / scale, color, solid);
            corners[2] = new Vertex(new Vector3(max.X, min.Y, 0) / scale, color, solid);
            corners[3] = new Vertex(new Vector3(min, 0) / scale, color, solid);
        }
    }
}
