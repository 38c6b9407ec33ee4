using Client.Presentation.Quality;
using Engine.Drawing;
using Engine.Drawing.Pipeline;

namespace ZorvGame;

/// <summary>Sets the global shader keywords that depend on the device level. The client doesn't start it by itself.</summary>
sealed class SceneQualityMgr : ServerSingleton<SceneQualityMgr>
{
    /// <summary>Only stored.</summary>
    public static PipelineSettings? URPAssets { get; set; }

    /// <summary>Only stored: PostProcessingManager.OpenPlannrShadow switches the shadows.</summary>
    public bool openPlanarShadow = true;

    public override void Init()
    {
        base.Init();
        SetDeviceQuality();
    }

    /// <summary>Only a medium device gets the full shaders; a high one is treated like a low one.</summary>
    public void SetDeviceQuality()
    {
        openPlanarShadow = DeviceManager.IsMediumLevel();
        SetLowState(!openPlanarShadow);
    }

    public void SetPlannerShadow(bool flag) => openPlanarShadow = flag;

    /// <summary>Whether trees sway.</summary>
    public void SetSwingState(bool flag) => Globals.Values.SetKeyword("_SWING_DISABLE", !flag);

    /// <summary>Whether the shadows of trees sway.</summary>
    public void SetShadowSwingState(bool flag) => Globals.Values.SetKeyword("_SHADOW_SWING_DISABLE", !flag);

    public void SetLowState(bool flag) => Globals.Values.SetKeyword("_LOWDEVICE_ON", flag);
}
