namespace Engine.Drawing;

/// The GPU that this run draws with.
public static class Graphics
{
    public static IGpu Gpu { get; internal set; } = new NoGpu();

    /// Only kept for whoever asks: every machine that runs the client draws all of it.
    public static int QualityLevel { get; set; }
    public static int AnisotropicFiltering { get; set; }
}
