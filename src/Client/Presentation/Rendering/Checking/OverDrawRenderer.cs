using Engine.Drawing.Pipeline;

namespace Client.Presentation.Rendering.Checking;

/// <summary>
/// Draws everything that a camera sees with materials that add a little light, so that a pixel is brighter the more often it is drawn.
/// </summary>
sealed class OverDrawRenderer(OverDrawRendererData data) : ICameraRenderer
{
    readonly DrawFilter m_OverDrawRenderQuadPass = new(null, QueueRange.Opaque, Replacement: data.overDrawQuad);
    readonly DrawFilter m_OverDrawRenderTransparentPass = new(null, QueueRange.Transparent, Replacement: data.overDrawTransparent);

    public void Render(CameraPicture picture)
    {
        picture.Draw(m_OverDrawRenderQuadPass);
        picture.Draw(m_OverDrawRenderTransparentPass);
    }
}
