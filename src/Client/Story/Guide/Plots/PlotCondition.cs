using Engine.Objects;
using Engine.Trees;

namespace BTGuide.Plot;

/// <summary>
/// Runs its first child if the condition holds, else its second, and gives that child's result. Without such a child it succeeds.
/// </summary>
sealed class PlotCondition : Composite
{
    int _executeChildIndex;
    bool _isFinished, _hasFailed;

    public static Func<Condition, bool> OnCheck { get; set; } = GuideHooks.Yes;

    [Setting] public Condition Condition { get; set; } = new();

    protected override int MostChildren => 2;

    protected override int NextChild => _executeChildIndex;

    protected override bool CanRun()
    {
        _executeChildIndex = OnCheck(Condition) ? 0 : 1;
        return !_isFinished && _executeChildIndex < Children.Length;
    }

    protected override void OnChildEnded(TreeStatus result)
    {
        _isFinished = true;
        _hasFailed = result == TreeStatus.Failure;
    }

    protected override TreeStatus OnStep() => _hasFailed ? TreeStatus.Failure : TreeStatus.Success;

    protected override void OnEnd()
    {
        _executeChildIndex = 0;
        _isFinished = false;
        _hasFailed = false;
    }
}
