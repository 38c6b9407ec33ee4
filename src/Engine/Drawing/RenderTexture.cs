namespace Engine.Drawing;

/// A texture that cameras draw into.
public sealed class RenderTexture(int width, int height, int depthBits = 24, PixelFormat format = PixelFormat.Rgba8)
    : Texture(width, height, format)
{
    static readonly List<RenderTexture> s_free = [];

    int _target;

    public int DepthBits => depthBits;

    /// One from a pool, for a short time; its picture is what was left in it.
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

    /// Back to the pool; the caller must not use it any more.
    public void Return()
    {
        if (!IsDestroyed && !s_free.Contains(this)) s_free.Add(this);
    }

    internal static void EmptyPool()
    {
        foreach (var item in s_free) item.DestroyNow();
        s_free.Clear();
    }

    /// The pass in which a camera last began to draw into it.
    internal int LastPass { get; set; }

    /// What the GPU knows it by as something to draw into.
    internal int Target
    {
        get
        {
            _ = Number;
            return _target;
        }
    }

    /// Brings a part of the picture into memory, where Data and Pixels show it. The GPU has to finish first: not for every frame.
    public void Read()
    {
        var target = Target;
        Graphics.Gpu.Read(target, new PixelArea(0, 0, Width, Height), Format, Data);
    }

    private protected override void Create()
    {
        base.Create();
        // Solid things hide each other by depth, also where nobody asked for any.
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
