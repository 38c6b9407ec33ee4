using Engine.Objects;

namespace BTGuide.Plot;

/// <summary>Something is highlighted until a message comes.</summary>
sealed class PlotMessageFocus : Plot
{
    [Setting] public Focus Focus { get; set; } = new();
    [Setting] public MessageHead MessageHead { get; set; } = new();
}
