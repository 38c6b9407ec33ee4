/*
 * Copies the picture, shrinks the copy to a quarter of its width and height, and draws that back
 * through the blur material, with both rented textures returned before Execute ends.
 */
using Engine.Drawing;
using Engine.Drawing.Pipeline;

namespace Client.Presentation.Rendering;

/// <summary>Blurs the scene towards a centre while PostProcessingManager.OpenRadialGrab is set. RadialBlurControl drives it.</summary>
sealed class RadialBlurFeature : RenderFeature
{
    public sealed class FeatureSetting
    {
        public Material? radialBlurMaterial;
        public PassEvent Event = PassEvent.AfterTransparents;
    }

    public FeatureSetting setting = new();

    public override PassEvent Event => setting.Event;

    public override bool OncePerStack => true;

    public override bool IsWantedBy(Camera camera) => PostProcessingManager.OpenRadialGrab && setting.radialBlurMaterial != null;

    public override void Execute(CameraPicture picture)
    {
        var copy = picture.RentCopy();
        // A picture 1920 wide gives 480; one 3 wide would give 0, so each side is held at 1 or
        // more.
        var small = RenderTexture.Rent(Math.Max(1, picture.Width / 4), Math.Max(1, picture.Height / 4));
        Blitter.Blit(copy, small);
        picture.Blit(small, setting.radialBlurMaterial);
        small.Return();
        copy.Return();
    }
}
