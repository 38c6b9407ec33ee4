/*
 * Stands in for a graphics device, so that tests can examine what the UI would draw. Uploads are
 * stored by geometry number, and texture and uniform calls update the current state. Draw then
 * combines both into quads, so geometry, program, textures and clip must be set before it. Tests
 * read the quads and counters, and call Reset between steps.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Drawing.Shaders;

namespace Engine.Tests.Drawing;

/// <summary>Keeps what is uploaded and lists the quads that are drawn, as the UI shader would sample and clip them.</summary>
public sealed class RecordingGpu : NoGpu, IGpu
{
    /// <summary>Texture is the GPU's number. Clip is the lower left and upper right corner, or zero.</summary>
    public readonly record struct Quad(Vector2 Min, Vector2 Max, Color32 Color, Vector2 Uv, int Texture, Vector4 Clip);

    /// <summary>
    /// Reported for any program. _ClipRect is the one entry that isn't a texture, which is why
    /// SetUniform can store what it gets as a clip without looking at the name. The texture units 0
    /// and 1 are the indices into _textures.
    /// </summary>
    static readonly Uniform[] s_uniforms =
        [new("_MainTex", UniformKind.Texture, 1, 0, 0), new("_GlyphTex", UniformKind.Texture, 1, 1, 1),
            new("_ClipRect", UniformKind.Vector4, 1, 2, 0)];

    readonly Dictionary<int, (Vertex[] Vertices, int[] Indices)> _geometries = [];
    readonly Dictionary<int, Vector4> _clips = [];      // by program
    readonly int[] _textures = new int[2];
    int _program;

    public List<Quad> Quads { get; } = [];
    public int Draws { get; private set; }
    public int UploadedVertices { get; private set; }
    public int GeometryCount => _geometries.Count;

    /// <summary>
    /// Clears the records but not the device's state: geometries, textures and clips stay, because
    /// later draws may use what was uploaded earlier.
    /// </summary>
    public void Reset()
    {
        Quads.Clear();
        Draws = 0;
        UploadedVertices = 0;
    }

    ReadOnlySpan<Uniform> IGpu.UniformsOf(int program) => s_uniforms;

    void IGpu.UseProgram(int program) => _program = program;

    /// <summary>
    /// The clip is kept per program, as uniforms are on a real GPU, so switching programs brings
    /// back the earlier one. The Vector4 constructor needs at least four values and throws on
    /// fewer.
    /// </summary>
    void IGpu.SetUniform(in Uniform uniform, ReadOnlySpan<float> values) => _clips[_program] = new Vector4(values);

    void IGpu.SetTexture(in Uniform uniform, int texture) => _textures[uniform.Unit] = texture;

    void IGpu.DeleteGeometry(int geometry) => _geometries.Remove(geometry);

    /// <summary>
    /// Copies the data, since the spans are valid only during the call. The layout is ignored, so
    /// the bytes must be laid out as Vertex. Writing to a number again replaces the geometry, yet
    /// adds its full vertex count to UploadedVertices.
    /// </summary>
    void IGpu.WriteGeometry(int geometry, ReadOnlySpan<VertexPart> layout, ReadOnlySpan<byte> vertices, ReadOnlySpan<int> indices,
        bool changesOften)
    {
        _geometries[geometry] = (MemoryMarshal.Cast<byte, Vertex>(vertices).ToArray(), indices.ToArray());
        UploadedVertices += _geometries[geometry].Vertices.Length;
    }

    /// <summary>
    /// Takes six indices as one quad, with the first and third at opposite corners, as in 0, 1, 2,
    /// 2, 3, 0. Other meshes would be listed wrongly. A geometry that was never written or is
    /// deleted throws.
    /// </summary>
    void IGpu.Draw(int geometry, int firstIndex, int indexCount)
    {
        Draws++;
        var (vertices, indices) = _geometries[geometry];
        for (var i = firstIndex; i < firstIndex + indexCount; i += 6)
        {
            Vertex first = vertices[indices[i]], opposite = vertices[indices[i + 2]];
            // The first vertex decides for the whole quad: -2 in Uv1.X means plain white, -1 the
            // glyph texture in unit 1, anything else the main texture in unit 0.
            var texture = first.Uv1.X switch { -2 => Texture.White.Number, -1 => _textures[1], _ => _textures[0] };
            Vector2 a = first.Position.AsVector2(), b = opposite.Position.AsVector2();
            // Color and Uv come from the first corner, not from the minimum one. A program without
            // a clip gives zero.
            Quads.Add(new Quad(Vector2.Min(a, b), Vector2.Max(a, b), first.Color, first.Uv, texture, _clips.GetValueOrDefault(_program)));
        }
    }
}
