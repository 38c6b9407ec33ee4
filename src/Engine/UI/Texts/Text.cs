using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.UI.Layout;
using Engine.UI.Meshes;

namespace Engine.UI.Texts;

/// <summary>Shows a text in its rectangle.</summary>
public class Text : GlyphGraphic, ILayoutElement
{
    // Measuring has its own generator, so that it doesn't overwrite the displayed layout.
    readonly TextGenerator _shown = new(), _measured = new();

    [Setting] public virtual string Content { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The text that is laid out and measured. A subclass may derive it from Content, which is what copies take along.</summary>
    public virtual string LaidOut => Content;

    /// <summary>Null means the built-in font.</summary>
    [Setting] public Font? Font { get; set => Change(ref field, value); }
    [Setting] public int FontSize { get; set => Change(ref field, value); } = 14;
    [Setting] public FontStyle FontStyle { get; set => Change(ref field, value); }
    [Setting] public float LineSpacing { get; set => Change(ref field, value); } = 1;
    [Setting] public bool RichText { get; set => Change(ref field, value); } = true;
    [Setting] public TextAnchor Anchor { get; set => Change(ref field, value); }
    [Setting] public bool HorizontalOverflow { get; set => Change(ref field, value); }
    [Setting] public bool VerticalOverflow { get; set => Change(ref field, value); }
    [Setting] public bool BestFit { get; set => Change(ref field, value); }
    [Setting] public int BestFitMin { get; set => Change(ref field, value); } = 10;
    [Setting] public int BestFitMax { get; set => Change(ref field, value); } = 40;

    /// <summary>The displayed layout, in pixels. It is current after the canvas update.</summary>
    public TextGenerator Generator => _shown;

    public virtual float PreferredWidth => _measured.PreferredWidth(LaidOut, GetSettings(Vector2.Zero)) / PixelsPerUnit;

    /// <summary>The height that the text needs at the rectangle's current width.</summary>
    public virtual float PreferredHeight =>
        _measured.PreferredHeight(LaidOut, GetSettings(new Vector2(RectTransform.Rect.Width, 0))) / PixelsPerUnit;

    protected internal override bool IsStale => _shown.IsStale;

    /// <summary>The layout settings for a rectangle of this size in canvas units.</summary>
    public TextSettings GetSettings(Vector2 size)
    {
        var scale = PixelsPerUnit;
        return new TextSettings
        {
            Font = Font.OrNull(),
            FontSize = FontSize,
            Style = FontStyle,
            Color = Color,
            LineSpacing = LineSpacing,
            RichText = RichText,
            Anchor = Anchor,
            HorizontalOverflow = HorizontalOverflow,
            VerticalOverflow = VerticalOverflow,
            BestFit = BestFit,
            BestFitMin = BestFitMin,
            BestFitMax = BestFitMax,
            Scale = scale,
            Extents = size * scale,
            Pivot = RectTransform.Pivot,
        };
    }

    protected override void OnPopulateMesh(MeshBuilder mesh)
    {
        _shown.Generate(LaidOut, GetSettings(RectTransform.Rect.Size));
        var corners = _shown.Vertices;
        var vertices = mesh.AddQuads(corners.Length / 4);
        var unit = 1 / PixelsPerUnit;
        for (var i = 0; i < corners.Length; i++)
            vertices[i] = new Vertex(new Vector3(corners[i].Position * unit, 0), corners[i].Color, corners[i].Uv);
    }
}
