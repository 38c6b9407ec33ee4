using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.UI.Texts;

namespace Engine.UI;

/// <summary>
/// Merges the meshes of consecutive graphics into as few batches as possible. Graphics share a batch if they have the same material,
/// mask and texture. If the shader has a "_GlyphTex", as UI/Default does, texts and untextured graphics fit any texture: their
/// vertices say in Uv1.x what to sample. Other shaders get Uv1 as the graphic set it.
/// </summary>
sealed class CanvasBatcher
{
    /// <summary>The glyph atlas, as a global shader value.</summary>
    public static readonly ValueId GlyphTexture = "_GlyphTex";

    // Values of Uv1.x; UI.shader has the same.
    public const float SampleMain = 0, SampleGlyphs = -1, SampleNothing = -2;

    readonly TriangleBuffer _triangles = new();
    List<CanvasBatch> _batches = [];
    Shader? _shader;
    bool _shaderHasGlyphs;

    /// <summary>Empties the list, which then receives the batches.</summary>
    public void Begin(List<CanvasBatch> batches)
    {
        _batches = batches;
        _batches.Clear();
        _triangles.Clear();
    }

    public void Add(Canvas nested) => _batches.Add(new CanvasBatch { Nested = nested });

    /// <summary>Adds a graphic's mesh, moved to world space and faded. A look without a texture is plain white.</summary>
    public void Add(Look look, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices, in Matrix4x4 world, float alpha)
    {
        if (!ReferenceEquals(_shader, look.Material.Shader))
        {
            _shader = look.Material.Shader;
            _shaderHasGlyphs = look.Material.Has(GlyphTexture);
        }
        var texture = look.Texture;
        var sample = SampleMain;
        if (texture is null) sample = SampleNothing;
        else if (ReferenceEquals(texture, GlyphAtlas.Shared.Texture)) sample = SampleGlyphs;
        if (!_shaderHasGlyphs) texture ??= Texture.White;
        else if (sample != SampleMain) texture = null;
        Extend(look with { Texture = texture }, indices.Length);

        var target = _triangles.Add(vertices.Length, indices);
        for (var i = 0; i < target.Length; i++)
        {
            ref var vertex = ref target[i];
            vertex = vertices[i];
            vertex.Position = Vector3.Transform(vertices[i].Position, world);
            if (_shaderHasGlyphs) vertex.Uv1.X = sample;
            if (alpha < 1) vertex.Color.A = (byte)(vertex.Color.A * alpha + 0.5f);
        }
    }

    public void End(int geometry)
    {
        if (_triangles.IndexCount > 0) _triangles.Upload(geometry);
    }

    /// <summary>
    /// Adds indices to the last batch if the look fits it, and to a new batch otherwise. Here a null texture fits any other.
    /// </summary>
    void Extend(in Look look, int indexCount)
    {
        if (_batches.Count > 0)
        {
            ref var last = ref CollectionsMarshal.AsSpan(_batches)[^1];
            if (ReferenceEquals(last.Look.Material, look.Material) && ReferenceEquals(last.Look.Values, look.Values)
                && (look.Texture is null || last.Look.Texture is null || ReferenceEquals(last.Look.Texture, look.Texture)))
            {
                if (last.Look.Texture is null) last.Look = look;
                last.IndexCount += indexCount;
                return;
            }
        }
        _batches.Add(new CanvasBatch { Look = look, Shader = _shader, FirstIndex = _triangles.IndexCount, IndexCount = indexCount });
    }
}
