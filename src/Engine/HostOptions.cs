using Engine.Devices;
using Engine.Drawing.Painting;
using Engine.Sounds;

namespace Engine;

/// <summary>How the program runs. The defaults are those of a headless test.</summary>
public sealed record HostOptions
{
    /// <summary>When true, real time advances only through Clock.Advance, so frames run as fast as the machine allows.</summary>
    public bool ManualClock { get; init; } = true;

    /// <summary>The caller owns the window and the GPU, and disposes of them after the host has stopped.</summary>
    public IWindow Window { get; init; } = new NoWindow();
    public IGpu Gpu { get; init; } = new NoGpu();

    /// <summary>The size of the screen that the program is laid out for, and that the window enlarges. Null takes the window's.</summary>
    public (int Width, int Height)? Layout { get; init; }

    /// <summary>Null plays everything silently. Whoever opened the device disposes of it after the program has stopped.</summary>
    public ISoundDevice? Sound { get; init; }

    /// <summary>Overrides the system language, by its English name. Null takes it from the window.</summary>
    public string? Language { get; init; }

    /// <summary>The folder of shipped files. Null searches the program's folder and its ancestors.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The folder for data kept between runs. Null means "data" beside the content folder.</summary>
    public string? DataFolder { get; init; }
}
