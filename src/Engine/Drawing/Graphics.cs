namespace Engine.Drawing;

/// The GPU that this run draws with.
public static class Graphics
{
    public static IGpu Gpu { get; internal set; } = new NoGpu();
}
