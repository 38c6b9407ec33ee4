using Client.Presentation.Rendering;
using Client.UI.Facade;
using Engine.Drawing;
using Engine.Objects;

namespace Client.Script;

// The switches of the render features.
static partial class ZVUtil
{
    public static void SetPlannerShadow(bool open) => PostProcessingManager.OpenPlannrShadow = open;

    public static void SetUrpBaseCameraPostProcessingActive(bool active, Transform? trans, string? path = null) =>
        ZVUI.GetTrans(trans, path)?.Get<Camera>()?.PostProcessing = active;
}
