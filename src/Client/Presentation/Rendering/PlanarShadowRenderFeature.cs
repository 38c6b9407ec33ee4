using Engine.Drawing;
using Engine.Drawing.Pipeline;

namespace Client.Presentation.Rendering;

/// <summary>Draws the shadow pass of every renderer that has one, while PostProcessingManager.OpenPlannrShadow is set.</summary>
sealed class PlanarShadowRenderFeature : RenderFeature
{
    public PassEvent renderPass = PassEvent.BeforeTransparents;

    public override PassEvent Event => renderPass;

    public override bool IsWantedBy(Camera camera) => PostProcessingManager.OpenPlannrShadow;

    public override void Execute(CameraPicture picture) => picture.Draw(new DrawFilter("ShadowPlanr", QueueRange.All));
}
