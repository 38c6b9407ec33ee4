using Engine.Drawing;
using Engine.Drawing.Pipeline;
using Engine.Objects;

namespace Client.Presentation.Rendering;

/// <summary>Once for each request, blurs a camera's picture at a quarter of its size and binds the result as "_GrabPassTexture".</summary>
sealed class KawaseGrabPassFeature : RenderFeature
{
    public sealed class KawaseGrabPassSetting
    {
        /// <summary>Its first pass samples around each pixel, at the distance of the global value "_offset".</summary>
        public Material? blurMaterial;

        public PassEvent Event = PassEvent.AfterTransparents;

        /// <summary>The number of blits; there are always at least two.</summary>
        public int blurPasses = 1;

        /// <summary>The first blit's offset; it grows by one with each blit.</summary>
        public float blueoffset = 0.1f;
    }

    public const string GrabPassName = "_GrabPassTexture";

    public KawaseGrabPassSetting m_Setting = new();

    /// <summary>Outlives the grab, since windows go on showing it.</summary>
    RenderTexture? m_FinalRT;

    public override PassEvent Event => m_Setting.Event;

    public override bool IsWantedBy(Camera camera) =>
        PostProcessingManager.OpenKawaseGrab && !Graphics.IsRepeatingFrame && PostProcessingManager.CameraNeedGrab(camera);

    public override void Execute(CameraPicture picture)
    {
        int width = Math.Max(1, picture.Width / 4), height = Math.Max(1, picture.Height / 4);
        if (!m_FinalRT.IsAlive() || (m_FinalRT.Width, m_FinalRT.Height) != (width, height))
        {
            m_FinalRT?.DestroyNow();
            m_FinalRT = new RenderTexture(width, height, 0) { Name = "_FinalGrabTexture" };
        }
        var source = picture.RentCopy();
        for (var i = 0; i < Math.Max(1, m_Setting.blurPasses - 1); i++)
        {
            var blurred = RenderTexture.Rent(width, height);
            Blur(source, blurred, i);
            source.Return();
            source = blurred;
        }
        Blur(source, m_FinalRT, m_Setting.blurPasses - 1);
        source.Return();
        Globals.Values.SetTexture(GrabPassName, m_FinalRT);
        PostProcessingManager.FinishGrabKawasePic();
    }

    void Blur(Texture source, RenderTexture target, int step)
    {
        Globals.Values.SetFloat("_offset", m_Setting.blueoffset + step);
        Blitter.Blit(source, target, m_Setting.blurMaterial);
    }
}
