using Engine.Objects;

namespace BTGuide.Plot;

/// <summary>Somebody talks to the player.</summary>
sealed class PlotDialog : Plot
{
    [Setting] public Dialog2 Dialog { get; set; } = new();
}
