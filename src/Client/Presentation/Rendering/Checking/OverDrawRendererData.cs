using Engine.Drawing;

namespace Client.Presentation.Rendering.Checking;

/// <summary>The settings of the overdraw view.</summary>
sealed class OverDrawRendererData(Material m_OverDrawQuad, Material m_OverDrawTransparent)
{
    /// <summary>For opaque things.</summary>
    public Material overDrawQuad => m_OverDrawQuad;

    public Material overDrawTransparent => m_OverDrawTransparent;

    /// <summary>A camera shows the view while this is its Renderer.</summary>
    public OverDrawRenderer Create() => new(this);
}
