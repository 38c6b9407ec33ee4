using Engine.Devices;
using Engine.Drawing;

namespace Engine;

/// <summary>How the program runs. The defaults are those of a headless test.</summary>
public sealed record HostOptions
{
    /// <summary>Real time moves only when somebody moves it, so that frames run as fast as the machine can.</summary>
    public bool ManualClock { get; init; } = true;

    /// <summary>Whoever made the window and the GPU disposes of them after the program has stopped.</summary>
    public IWindow Window { get; init; } = new NoWindow();
    public IGpu Gpu { get; init; } = new NoGpu();

    /// <summary>The English name of the language that counts as the system's; null asks the window.</summary>
    public string? Language { get; init; }

    /// <summary>The shipped files; null looks for them beside the program and above it.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>What the client keeps from run to run; null means "data" beside the shipped files.</summary>
    public string? DataFolder { get; init; }
}
