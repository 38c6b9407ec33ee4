using Engine.Objects;

namespace BTGuide.Plot;

/// <summary>The guide sends a message.</summary>
sealed class PlotNotifyMessage : Plot
{
    /// <summary>A value of PlotFinishType.</summary>
    [Setting] public int FinishType { get; set; } = 1;
    [Setting] public Message Message { get; set; } = new();
}
