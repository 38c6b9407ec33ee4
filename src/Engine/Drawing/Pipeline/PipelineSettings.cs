namespace Engine.Drawing.Pipeline;

/// <summary>Settings that hold for everything that the cameras draw.</summary>
public sealed class PipelineSettings
{
    /// <summary>Whether MaxWidth and MaxHeight apply.</summary>
    public bool UseMaxResolution { get; set; }

    /// <summary>The greatest width at which scenes are drawn, in pixels; 0 or less sets no limit.</summary>
    public int MaxWidth { get; set; }

    /// <summary>The greatest height at which scenes are drawn, in pixels; 0 or less sets no limit.</summary>
    public int MaxHeight { get; set; }

    /// <summary>Samples per pixel for scenes; more than one smooths edges.</summary>
    public int Samples { get; set; } = 1;

    /// <summary>Whether a base camera's transparent things can read the opaque picture as "_CameraOpaqueTexture".</summary>
    public bool OpaqueTexture { get; set; }

    /// <summary>Whether a base camera's transparent things can read the depth as "_CameraDepthTexture".</summary>
    public bool DepthTexture { get; set; }

    /// <summary>How the sun lights models: 0 not at all, 1 per pixel, 2 per vertex.</summary>
    public int MainLightMode
    {
        get;
        set
        {
            field = value;
            Globals.Values.SetKeyword("_MAIN_LIGHT_OFF", value == 0);
            Globals.Values.SetKeyword("_MAIN_LIGHT_PER_VERTEX", value == 2);
        }
    } = 1;

    /// <summary>Features of the same event run in this order.</summary>
    public List<RenderFeature> Features { get; } = [];
}
