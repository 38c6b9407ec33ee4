namespace Engine.Drawing;

/// <summary>
/// A GPU, as thin as can be: resources by number (0 is none), one current state, draws.
/// Rows of pixels go from bottom to top. Main thread only.
/// </summary>
public interface IGpu : IDisposable
{
    string Name { get; }
    string Version { get; }
    int GreatestTexture { get; }

    /// <summary>Without mipmaps it has one level, else all of them, made from the first by MakeMipmaps.</summary>
    int CreateTexture(int width, int height, PixelFormat format, bool mipmaps);
    void WriteTexture(int texture, in PixelArea area, PixelFormat format, ReadOnlySpan<byte> pixels);
    void MakeMipmaps(int texture);
    void SetSampling(int texture, TextureFilter filter, TextureWrap wrap, bool mipmaps);
    void DeleteTexture(int texture);

    /// <summary>Something to draw into, with a texture behind it. Target 0 is the window.</summary>
    int CreateTarget(int texture, int depthBits);
    void DeleteTarget(int target);
    void UseTarget(int target, in PixelArea viewport);

    /// <summary>Clears the viewport, not the whole target.</summary>
    void Clear(Color? color, bool depth);

    /// <summary>Copies a part of a texture into another one, on the GPU. Source 0 is the window.</summary>
    void CopyTexture(int source, in PixelArea area, int texture, int x, int y);
    void Read(int target, in PixelArea area, PixelFormat format, Span<byte> pixels);

    /// <summary>Vertices with their triangles; the layout says where each value lies.</summary>
    int CreateGeometry();
    void WriteGeometry(int geometry, ReadOnlySpan<VertexPart> layout, ReadOnlySpan<byte> vertices, ReadOnlySpan<int> indices, bool changesOften);
    void DeleteGeometry(int geometry);

    /// <summary>Compiles a shader; on failure returns 0 and the driver's own words.</summary>
    int CreateProgram(string vertex, string fragment, out string errors);
    ReadOnlySpan<Uniform> UniformsOf(int program);
    void DeleteProgram(int program);

    void UseProgram(int program);
    void UseState(in RenderState state);

    /// <summary>Values for the program in use: one float, vector or matrix after the other.</summary>
    void SetUniform(in Uniform uniform, ReadOnlySpan<float> values);
    void SetTexture(in Uniform uniform, int texture);

    void Draw(int geometry, int firstIndex, int indexCount);
}
