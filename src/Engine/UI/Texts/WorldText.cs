using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Settings;
using Engine.UI.Meshes;

namespace Engine.UI.Texts;

/// <summary>A short text that stands in the world, in its object's x and y. It gives its object a mesh and a MeshRenderer.</summary>
public sealed class WorldText : Behaviour
{
    /// <summary>At a character size of 1, this many pixels of the font are one unit.</summary>
    const float PixelsPerUnit = 10;

    readonly TextGenerator _generator = new();
    Mesh? _mesh;
    (string? Text, TextSettings Settings, float Size) _shown;

    [Setting] public string Content { get; set; } = "";

    /// <summary>A larger font with a smaller character size gives a sharper text.</summary>
    [Setting] public int FontSize { get; set; } = 14;
    [Setting] public float CharacterSize { get; set; } = 1;

    /// <summary>The point of the text that lies at the object's position.</summary>
    [Setting] public TextAnchor Anchor { get; set; }
    [Setting] public FontStyle FontStyle { get; set; }
    [Setting] public Color Color { get; set; } = Color.White;

    protected override void Awake()
    {
        _mesh = new Mesh { Name = "text" };
        SceneObject.GetOrAdd<MeshFilter>().Mesh = _mesh;
        SceneObject.GetOrAdd<MeshRenderer>().SharedMaterial = Material.Sprite;
    }

    protected internal override void LateStep()
    {
        var settings = new TextSettings
        {
            FontSize = FontSize, Style = FontStyle, Color = Color, Anchor = Anchor, HorizontalOverflow = true, VerticalOverflow = true
        };
        if (_shown == (Content, settings, CharacterSize) && !_generator.IsStale) return;
        _shown = (Content, settings, CharacterSize);
        _generator.Generate(Content, settings);

        var corners = _generator.Vertices.ToArray();
        _mesh!.Positions = Array.ConvertAll(corners, corner => new Vector3(corner.Position * CharacterSize / PixelsPerUnit, 0));
        _mesh.Uv = Array.ConvertAll(corners, static corner => corner.Uv);
        _mesh.Colors = Array.ConvertAll(corners, static corner => corner.Color);
        _mesh.Triangles = MeshBuilder.QuadIndices(corners.Length / 4).ToArray();
        _mesh.Upload();
        Get<MeshRenderer>()?.Properties.SetTexture("_MainTex", GlyphAtlas.Shared.Texture);
    }

    protected override void OnDestroy() => _mesh?.DestroyNow();
}
