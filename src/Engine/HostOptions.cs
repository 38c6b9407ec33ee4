using Engine.Devices;
using Engine.Drawing;

namespace Engine;

/// How the program runs. The defaults are those of a headless test.
public sealed record HostOptions
{
    /// Real time moves only when somebody moves it, so that frames run as fast as the machine can.
    public bool ManualClock { get; init; } = true;

    /// Whoever made the window and the GPU disposes of them after the program has stopped.
    public IWindow Window { get; init; } = new NoWindow();
    public IGpu Gpu { get; init; } = new NoGpu();

    /// The English name of the language that counts as the system's; null asks the window.
    public string? Language { get; init; }

    /// The shipped files; null looks for them beside the program and above it.
    public string? ContentFolder { get; init; }

    /// What the client keeps from run to run; null means "data" beside the shipped files.
    public string? DataFolder { get; init; }
}
