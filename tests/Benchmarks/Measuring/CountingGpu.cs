using Engine.Drawing;
using Engine.Drawing.Painting;
using Engine.Drawing.Shaders;

namespace Benchmarks.Measuring;

/// <summary>Draws nothing, and counts draw calls, uploaded geometry, and the textures and meshes that exist.</summary>
sealed class CountingGpu : NoGpu, IGpu
{
    readonly Uniform[] _uniforms = [new("_MainTex", UniformKind.Texture, 1, 0, 0)];

    public int Draws { get; set; }
    public int Bytes { get; set; }

    public int Textures { get; private set; }
    public int Geometries { get; private set; }

    int IGpu.CreateTexture(int width, int height, PixelFormat format, bool mipmaps)
    {
        Textures++;
        return CreateTexture(width, height, format, mipmaps);
    }

    /// <summary>Every program reads the main texture, or no texture would ever be created.</summary>
    ReadOnlySpan<Uniform> IGpu.UniformsOf(int program) => _uniforms;

    int IGpu.CreateGeometry()
    {
        Geometries++;
        return CreateGeometry();
    }

    void IGpu.DeleteTexture(int texture) => Textures--;

    void IGpu.DeleteGeometry(int geometry) => Geometries--;

    void IGpu.Draw(int geometry, int firstIndex, int indexCount) => Draws++;

    void IGpu.WriteGeometry(int geometry, ReadOnlySpan<VertexPart> layout, ReadOnlySpan<byte> vertices, ReadOnlySpan<int> indices,
        bool changesOften) =>
        Bytes += vertices.Length + indices.Length * sizeof(int);
}
