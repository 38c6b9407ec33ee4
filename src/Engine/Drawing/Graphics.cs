namespace Engine.Drawing;

/// The GPU that this run draws with.
public static class Graphics
{
    public static IGpu Gpu { get; internal set; } = new NoGpu();

    /// Whether distance hides things in mist. Kept until shaders know of it.
    public static bool Fog { get; set; }

    /// Only kept for whoever asks: every machine that runs the client draws all of it.
    public static int QualityLevel { get; set; }
    public static int AnisotropicFiltering { get; set; }
}
