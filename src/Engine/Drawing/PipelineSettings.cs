namespace Engine.Drawing;

/// <summary>Settings that hold for everything that the cameras draw.</summary>
public sealed class PipelineSettings
{
    /// <summary>Whether MaxWidth and MaxHeight apply.</summary>
    public bool UseMaxResolution { get; set; }

    /// <summary>The greatest width at which scenes are drawn, in pixels; 0 or less sets no limit.</summary>
    public int MaxWidth { get; set; }

    /// <summary>The greatest height at which scenes are drawn, in pixels; 0 or less sets no limit.</summary>
    public int MaxHeight { get; set; }
}
