using Engine.Frames;

namespace Engine.Drawing;

/// <summary>
/// A texture that cameras draw into. It always has a depth and a stencil buffer; with more than one sample, edges are smoothed.
/// </summary>
public sealed class RenderTexture(int width, int height, int depthBits = 24, PixelFormat format = PixelFormat.Rgba8, int samples = 1)
    : Texture(width, height, format)
{
    /// <summary>
    /// Pooled textures that nobody has rented for this many frames are destroyed, such as those of an earlier window size.
    /// </summary>
    const int IdleFrames = 120;

    static readonly List<RenderTexture> s_free = [];

    int _target, _sampledTarget;
    long _returnedFrame;

    public int DepthBits => depthBits;
    public int Samples => Math.Max(samples, 1);

    /// <summary>Takes a temporary texture from the pool. It holds whatever was last drawn into it.</summary>
    public static RenderTexture Rent(int width, int height, int depthBits = 0, PixelFormat format = PixelFormat.Rgba8, int samples = 1)
    {
        var wanted = (width, height, depthBits, format, Math.Max(samples, 1));
        for (var i = s_free.Count - 1; i >= 0; i--)
        {
            var item = s_free[i];
            if ((item.Width, item.Height, item.DepthBits, item.Format, item.Samples) != wanted) continue;
            s_free.RemoveAt(i);
            return item;
        }
        return new RenderTexture(width, height, depthBits, format, samples) { Name = "temporary" };
    }

    /// <summary>Gives the texture back to the pool; the caller must not use it any more.</summary>
    public void Return()
    {
        _returnedFrame = Clock.Frame;
        if (!IsDestroyed && !s_free.Contains(this)) s_free.Add(this);
    }

    internal static void TrimPool()
    {
        for (var i = s_free.Count - 1; i >= 0; i--)
        {
            if (Clock.Frame - s_free[i]._returnedFrame < IdleFrames) continue;
            s_free[i].DestroyNow();
            s_free.RemoveAt(i);
        }
    }

    internal static void EmptyPool()
    {
        foreach (var item in s_free) item.DestroyNow();
        s_free.Clear();
    }

    /// <summary>The run of the camera pass in which a camera last began to draw into it.</summary>
    internal int LastPass { get; set; }

    internal PixelArea Area => new(0, 0, Width, Height);

    /// <summary>The GPU target that cameras draw into. With samples, shaders see the result only after Resolve.</summary>
    internal int Target
    {
        get
        {
            _ = Number;
            return _sampledTarget != 0 ? _sampledTarget : _target;
        }
    }

    /// <summary>The GPU target whose colour buffer is the texture itself.</summary>
    internal int ResolvedTarget
    {
        get
        {
            _ = Number;
            return _target;
        }
    }

    internal void Resolve(bool depth = false) => Graphics.Gpu.CopyTarget(Target, Area, ResolvedTarget, Area, depth);

    /// <summary>Reads the picture back into Data and Pixels. This waits for the GPU, so don't call it in every frame.</summary>
    public void Read() => Graphics.Gpu.Read(ResolvedTarget, Area, Format, Data);

    private protected override void Create()
    {
        base.Create();
        _target = Graphics.Gpu.CreateTarget(Number, Width, Height, Format);
        _sampledTarget = Samples > 1 ? Graphics.Gpu.CreateSampledTarget(Width, Height, Format, Samples) : 0;
    }

    ~RenderTexture()
    {
        if (_home is not { } home) return;
        if (_target != 0) Graphics.Abandon(home, home.DeleteTarget, _target);
        if (_sampledTarget != 0) Graphics.Abandon(home, home.DeleteTarget, _sampledTarget);
    }

    protected override void Free()
    {
        if (_target != 0 && _home == Graphics.Gpu) _home.DeleteTarget(_target);
        if (_sampledTarget != 0 && _home == Graphics.Gpu) _home.DeleteTarget(_sampledTarget);
        _target = 0;
        _sampledTarget = 0;
        base.Free();
    }
}
