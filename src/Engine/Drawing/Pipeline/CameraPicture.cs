using Engine.Drawing.Painting;

namespace Engine.Drawing.Pipeline;

/// <summary>
/// The picture that a camera is drawing: an area of the window, of the camera's texture or of an off-screen target.
/// It is valid only during the call that receives it.
/// </summary>
public sealed class CameraPicture
{
    /// <summary>The camera that is drawing; for a feature that runs once per stack, the base camera.</summary>
    public Camera Camera { get; internal set; } = null!;

    public int Width => Area.Width;
    public int Height => Area.Height;

    /// <summary>Null is the window.</summary>
    internal RenderTexture? Texture { get; private set; }

    internal PixelArea Area { get; private set; }

    /// <summary>The GPU target that draws go to. A multisampled texture has two: one with samples, and the resolved one.</summary>
    internal int Target { get; private set; }

    bool HasSamples => Texture is not null && Target != Texture.ResolvedTarget;

    /// <summary>The picture so far, in a texture from the pool. The caller returns it.</summary>
    public RenderTexture RentCopy()
    {
        if (HasSamples) Texture!.Resolve();
        var copy = RenderTexture.Rent(Width, Height);
        Graphics.Gpu.CopyTarget(Texture?.ResolvedTarget ?? 0, Area, copy.Target, copy.Area, depth: false);
        return copy;
    }

    /// <summary>
    /// The depth so far, in a texture from the pool whose red channel runs from 0 (near) to 1 (far). The caller returns it.
    /// </summary>
    public RenderTexture RentDepth()
    {
        if (HasSamples) Texture!.Resolve(depth: true);
        var copy = RenderTexture.Rent(Width, Height, format: PixelFormat.Depth);
        Graphics.Gpu.CopyTarget(Texture?.ResolvedTarget ?? 0, Area, copy.Target, copy.Area, depth: true);
        return copy;
    }

    /// <summary>Draws a texture over the whole picture through a material's pass.</summary>
    public void Blit(Texture source, Material? material = null, int pass = 0)
    {
        Use();
        Blitter.Draw(source, material, pass);
    }

    /// <summary>Draws what the filter chooses from the camera's list, in the list's order.</summary>
    public void Draw(in DrawFilter filter)
    {
        Use();
        DrawList.Painter.Draw(filter, Range.All);
    }

    internal void MoveTo(RenderTexture? texture, in PixelArea area)
    {
        Texture = texture;
        Target = texture?.Target ?? 0;
        Area = area;
    }

    /// <summary>Resolves the samples, and sends further draws to the resolved picture, where full-screen effects are cheaper.</summary>
    internal void DropSamples()
    {
        if (!HasSamples) return;
        Texture!.Resolve();
        Target = Texture.ResolvedTarget;
    }

    internal void Use()
    {
        Graphics.DrawnInto = Texture;
        Graphics.Gpu.UseTarget(Target, Area);
    }
}
