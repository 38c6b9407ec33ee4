namespace Engine;

/// How the program runs. The defaults are those of a headless test.
public sealed record AppOptions
{
    /// Real time moves only when somebody moves it, so that frames run as fast as the machine can.
    public bool ManualClock { get; init; } = true;
}
