using Client.Common;
using Engine.Objects;
using Engine.Trees;

namespace BTGuide.Plot;

/// <summary>
/// A step of a guide. It shows nothing itself: scripts hear of its start, read its settings, present it, and call FinishPlot.
/// </summary>
class Plot : TreeTask
{
    static Action<int>? _onStart, _onEnd;

    bool _finished, _succeeded;

    /// <summary>Seconds that scripts wait before they show the plot.</summary>
    [Setting] public float PreWaitTime { get; set; } = 0.1f;

    /// <summary>Free text for scripts.</summary>
    [Setting] public string Params { get; set; } = "";

    /// <summary>A value of Config.PlotForceType.</summary>
    [Setting] public int PlotForceType { get; set; } = 100;

    /// <summary>The answer of the last step; Inactive before the first step and after the end.</summary>
    public TreeStatus ExecutionStatus { get; private set; }

    /// <summary>Installs the hooks of all plots. Each is called with the task's id.</summary>
    public static void SetEvent(Action<int>? onStart, Action<int>? onEnd)
    {
        _onStart = onStart;
        _onEnd = onEnd;
    }

    /// <summary>The plot ends at its next step.</summary>
    public void FinishPlot(bool success)
    {
        _finished = true;
        _succeeded = success;
    }

    protected override void OnStart()
    {
        _finished = false;
        _succeeded = false;
        ExecutionStatus = TreeStatus.Inactive;
        _onStart?.Invoke(Id);
    }

    protected override TreeStatus OnStep()
    {
        if (!_finished) ExecutionStatus = TreeStatus.Running;
        else ExecutionStatus = _succeeded ? TreeStatus.Success : TreeStatus.Failure;
        return ExecutionStatus;
    }

    protected override void OnEnd()
    {
        if (Callbacks.CanCall(_onEnd)) _onEnd.CallAll(Id);
        ExecutionStatus = TreeStatus.Inactive;
    }

    public override string ToString() => $"{Id}:{Name}";
}
