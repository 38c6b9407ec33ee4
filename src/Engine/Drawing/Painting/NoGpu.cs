/*
 * Stands in for a graphics device by handing out resource numbers and ignoring the work sent to
 * it. The Create methods draw on one shared counter, while writes, state changes and draws have
 * empty bodies, so calls need no particular order. Its methods aren't virtual: a derived class
 * gets the calls made through IGpu only if it lists IGpu again and declares those members itself.
 */
using Engine.Drawing.Shaders;

namespace Engine.Drawing.Painting;

/// <summary>Draws nothing and compiles nothing: for tests and headless runs. Tests derive from it to record calls.</summary>
public class NoGpu : IGpu
{
    /// <summary>
    /// The last number given out, for all kinds of resource together: a texture and then a target
    /// get 1 and 2. Deleting returns no number for reuse.
    /// </summary>
    int _last;

    public string Name => "none";
    public string Version => "none";
    public int GreatestTexture => 16384;

    /// <summary>
    /// Increments before returning, so the first number is 1 and not 0, which IGpu reserves for
    /// none.
    /// </summary>
    public int CreateTexture(int width, int height, PixelFormat format, bool mipmaps) => ++_last;
    public void WriteTexture(int texture, in PixelArea area, PixelFormat format, ReadOnlySpan<byte> pixels) { }
    public void MakeMipmaps(int texture) { }
    public void SetSampling(int texture, TextureFilter filter, TextureWrap wrap, bool mipmaps, float mipmapBias) { }
    public void DeleteTexture(int texture) { }
    public int CreateTarget(int texture, int width, int height, PixelFormat format) => ++_last;
    public int CreateSampledTarget(int width, int height, PixelFormat format, int samples) => ++_last;
    public void CopyTarget(int source, in PixelArea from, int target, in PixelArea to, bool depth) { }
    public void DeleteTarget(int target) { }
    public void UseTarget(int target, in PixelArea viewport) { }
    public void Clear(Color? color, bool depth) { }
    public void CopyTexture(int source, in PixelArea area, int texture, int x, int y) { }
    /// <summary>
    /// Zeroes the caller's span, which would otherwise keep its old contents and pass them off as
    /// pixels.
    /// </summary>
    public void Read(int target, in PixelArea area, PixelFormat format, Span<byte> pixels) => pixels.Clear();
    public int CreateGeometry() => ++_last;
    public void WriteGeometry(int geometry, ReadOnlySpan<VertexPart> layout, ReadOnlySpan<byte> vertices, ReadOnlySpan<int> indices,
        bool changesOften)
    { }
    public void WriteVertices(int geometry, int offset, ReadOnlySpan<byte> vertices) { }
    public void DeleteGeometry(int geometry) { }

    public int CreateProgram(string vertex, string fragment, out string errors)
    {
        errors = "";
        // Must not be 0, which would report a failed compilation.
        return ++_last;
    }

    public ReadOnlySpan<Uniform> UniformsOf(int program) => [];
    public void DeleteProgram(int program) { }
    public void UseProgram(int program) { }
    public void UseState(in RenderState state) { }
    public void SetUniform(in Uniform uniform, ReadOnlySpan<float> values) { }
    public void SetTexture(in Uniform uniform, int texture) { }
    public void Draw(int geometry, int firstIndex, int indexCount) { }
    public void Dispose() { }
}
