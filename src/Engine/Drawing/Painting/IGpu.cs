using Engine.Drawing.Shaders;

namespace Engine.Drawing.Painting;

/// <summary>
/// A thin GPU interface: resources are numbers (0 is none), and draws use one current state. Pixel rows go from bottom to top. Main
/// thread only.
/// </summary>
public interface IGpu : IDisposable
{
    string Name { get; }
    string Version { get; }
    int GreatestTexture { get; }

    /// <summary>With mipmaps the texture has all levels, which MakeMipmaps computes from the first.</summary>
    int CreateTexture(int width, int height, PixelFormat format, bool mipmaps);
    void WriteTexture(int texture, in PixelArea area, PixelFormat format, ReadOnlySpan<byte> pixels);
    void MakeMipmaps(int texture);
    void SetSampling(int texture, TextureFilter filter, TextureWrap wrap, bool mipmaps, float mipmapBias);
    void DeleteTexture(int texture);

    /// <summary>Creates a render target that draws into a texture. Target 0 is the window.</summary>
    int CreateTarget(int texture, int width, int height, PixelFormat format);

    /// <summary>A multisampled target. It has no texture: CopyTarget resolves it into another target.</summary>
    int CreateSampledTarget(int width, int height, PixelFormat format, int samples);

    /// <summary>
    /// Copies colour or depth from one target to another, which is in use afterwards. The areas must be of equal size: a target with
    /// samples can't be scaled, and a driver may give some to the window unasked.
    /// </summary>
    void CopyTarget(int source, in PixelArea from, int target, in PixelArea to, bool depth);

    void DeleteTarget(int target);
    void UseTarget(int target, in PixelArea viewport);

    /// <summary>Clears the viewport, not the whole target.</summary>
    void Clear(Color? color, bool depth);

    /// <summary>Copies a part of a texture into another one, on the GPU. Source 0 is the window.</summary>
    void CopyTexture(int source, in PixelArea area, int texture, int x, int y);
    void Read(int target, in PixelArea area, PixelFormat format, Span<byte> pixels);

    /// <summary>Creates a vertex buffer with its index buffer.</summary>
    int CreateGeometry();
    void WriteGeometry(int geometry, ReadOnlySpan<VertexPart> layout, ReadOnlySpan<byte> vertices, ReadOnlySpan<int> indices,
        bool changesOften);

    /// <summary>Replaces some bytes of the vertices that WriteGeometry wrote.</summary>
    void WriteVertices(int geometry, int offset, ReadOnlySpan<byte> vertices);
    void DeleteGeometry(int geometry);

    /// <summary>
    /// Compiles and links a shader program, whose uniforms may hold anything. On failure it returns 0 and the driver's messages.
    /// </summary>
    int CreateProgram(string vertex, string fragment, out string errors);
    ReadOnlySpan<Uniform> UniformsOf(int program);
    void DeleteProgram(int program);

    void UseProgram(int program);
    void UseState(in RenderState state);

    /// <summary>Sets a uniform of the current program. An array's elements follow each other in the span.</summary>
    void SetUniform(in Uniform uniform, ReadOnlySpan<float> values);
    void SetTexture(in Uniform uniform, int texture);

    void Draw(int geometry, int firstIndex, int indexCount);
}
