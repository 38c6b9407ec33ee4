using System.Collections.Concurrent;
using Engine.Drawing.Painting;
using Engine.Drawing.Pipeline;

namespace Engine.Drawing;

/// <summary>The GPU that this run draws with.</summary>
public static class Graphics
{
    static readonly ConcurrentQueue<(IGpu Home, Action<int> Delete, int Number)> s_abandoned = new();

    public static IGpu Gpu { get; internal set; } = new NoGpu();

    public static PipelineSettings Pipeline { get; internal set; } = new();

    /// <summary>What the last frame drew.</summary>
    public static DrawCounts Counts { get; internal set; }

    /// <summary>
    /// True while a screenshot draws the last frame a second time. Work that must happen once per frame is then left out.
    /// </summary>
    public static bool IsRepeatingFrame { get; internal set; }

    /// <summary>While true, cameras draw nothing. A run that only wants some screenshots saves most of its time that way.</summary>
    public static bool SkipsDrawing { get; set; }

    /// <summary>The texture that a camera is rendering into right now; null for the screen.</summary>
    internal static Texture? DrawnInto { get; set; }

    /// <summary>Queues a GPU resource for deletion on the main thread. For finalizers; safe on any thread.</summary>
    internal static void Abandon(IGpu home, Action<int> delete, int number) => s_abandoned.Enqueue((home, delete, number));

    internal static void DeleteAbandoned()
    {
        while (s_abandoned.TryDequeue(out var item))
            if (item.Home == Gpu) item.Delete(item.Number);
    }

    /// <summary>Stored for scripts; rendering is the same at every level.</summary>
    public static int QualityLevel { get; set; }
    public static int AnisotropicFiltering { get; set; }
}
