using Engine.Objects;

namespace BTGuide.Plot;

/// <summary>Somebody talks about something that is highlighted.</summary>
sealed class PlotDialogFocus : Plot
{
    [Setting] public Dialog2 Dialog { get; set; } = new();
    [Setting] public Focus Focus { get; set; } = new();
}
