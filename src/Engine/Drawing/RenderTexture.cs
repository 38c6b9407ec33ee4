namespace Engine.Drawing;

/// <summary>A texture that cameras draw into.</summary>
public sealed class RenderTexture(int width, int height, int depthBits = 24, PixelFormat format = PixelFormat.Rgba8)
    : Texture(width, height, format)
{
    static readonly List<RenderTexture> s_free = [];

    int _target;

    public int DepthBits => depthBits;

    /// <summary>One from a pool, for a short time; its picture is what was left in it.</summary>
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

    /// <summary>Back to the pool; the caller must not use it any more.</summary>
    public void Return()
    {
        if (!IsDestroyed && !s_free.Contains(this)) s_free.Add(this);
    }

    internal static void EmptyPool()
    {
        foreach (var item in s_free) item.DestroyNow();
        s_free.Clear();
    }

    /// <summary>The pass in which a camera last began to draw into it.</summary>
    internal int LastPass { get; set; }

    /// <summary>What the GPU knows it by as something to draw into.</summary>
    internal int Target
    {
        get
        {
            _ = Number;
            return _target;
        }
    }

    /// <summary>Brings a part of the picture into memory, where Data and Pixels show it. The GPU has to finish first: not for every frame.</summary>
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
