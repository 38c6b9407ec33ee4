using System.Collections.Concurrent;

namespace Engine.Drawing;

/// <summary>The GPU that this run draws with.</summary>
public static class Graphics
{
    static readonly ConcurrentQueue<(IGpu Home, Action<int> Delete, int Number)> s_abandoned = new();

    public static IGpu Gpu { get; internal set; } = new NoGpu();

    public static PipelineSettings Pipeline { get; internal set; } = new();

    /// <summary>The texture that a camera is just drawing into; null for the screen.</summary>
    internal static Texture? DrawnInto { get; set; }

    /// <summary>Has the GPU forget something that nobody refers to any more. From any thread.</summary>
    internal static void Abandon(IGpu home, Action<int> delete, int number) => s_abandoned.Enqueue((home, delete, number));

    internal static void DeleteAbandoned()
    {
        while (s_abandoned.TryDequeue(out var item))
            if (item.Home == Gpu) item.Delete(item.Number);
    }

    /// <summary>Only kept for whoever asks: every machine that runs the client draws all of it.</summary>
    public static int QualityLevel { get; set; }
    public static int AnisotropicFiltering { get; set; }
}
