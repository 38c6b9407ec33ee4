namespace Engine.Drawing;

/// <summary>A texture that cameras draw into.</summary>
public sealed class RenderTexture(int width, int height, int depthBits = 24, PixelFormat format = PixelFormat.Rgba8)
    : Texture(width, height, format)
{
    static readonly List<RenderTexture> s_free = [];

    int _target;

    public int DepthBits => depthBits;

    /// <summary>Takes a temporary texture from a pool. Its content is undefined.</summary>
    public static RenderTexture Rent(int width, int height, int depthBits = 0, PixelFormat format = PixelFormat.Rgba8)
    {
        for (var i = s_free.Count - 1; i >= 0; i--)
        {
            var item = s_free[i];
            if (item.Width != width || item.Height != height || item.DepthBits != depthBits || item.Format != format) continue;
            s_free.RemoveAt(i);
            return item;
        }
        return new RenderTexture(width, height, depthBits, format) { Name = "temporary" };
    }

    /// <summary>Puts the texture back into the pool; the caller must not use it any more.</summary>
    public void Return()
    {
        if (!IsDestroyed && !s_free.Contains(this)) s_free.Add(this);
    }

    internal static void EmptyPool()
    {
        foreach (var item in s_free) item.DestroyNow();
        s_free.Clear();
    }

    /// <summary>The number of the last CameraPass that drew into this texture.</summary>
    internal int LastPass { get; set; }

    /// <summary>The GPU's number for this texture as a render target.</summary>
    internal int Target
    {
        get
        {
            _ = Number;
            return _target;
        }
    }

    /// <summary>Reads the picture back into Data and Pixels. This stalls the GPU, so don't call it every frame.</summary>
    public void Read()
    {
        var target = Target;
        Graphics.Gpu.Read(target, new PixelArea(0, 0, Width, Height), Format, Data);
    }

    private protected override void Create()
    {
        base.Create();
        // Opaque objects need a depth buffer, even if none was requested.
        _target = Graphics.Gpu.CreateTarget(Number, Math.Max(depthBits, 16));
    }

    ~RenderTexture()
    {
        if (_home is { } home && _target != 0) Graphics.Abandon(home, home.DeleteTarget, _target);
    }

    protected override void Free()
    {
        if (_target != 0 && _home == Graphics.Gpu) _home.DeleteTarget(_target);
        _target = 0;
        base.Free();
    }
}
