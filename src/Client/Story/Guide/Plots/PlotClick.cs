using Engine.Objects;

namespace BTGuide.Plot;

/// <summary>The player must press something.</summary>
sealed class PlotClick : Plot
{
    [Setting] public bool AutoClick { get; set; }
    [Setting] public Focus Focus { get; set; } = new();

    /// <summary>The plot ends with the message MessageTag, not with the press itself.</summary>
    [Setting] public bool NeedFinishMessage { get; set; }
    [Setting] public string MessageTag { get; set; } = "";

    public bool EnableNeedFinishMessage => Focus.HasTarget;
    public bool EnableMessageTag => EnableNeedFinishMessage && NeedFinishMessage;
}
