using Engine.Objects;

namespace BTGuide.Plot;

/// <summary>The guide waits for a message.</summary>
sealed class PlotWaitMessage : Plot
{
    [Setting] public bool NeedBlackMask { get; set; } = true;
    [Setting] public MessageHead MessageHead { get; set; } = new();
}
