using Engine.Trees;

namespace BTGuide.Trigger;

/// <summary>
/// The root of a tree of triggers. Scripts offer an action by setting ActionType and running the tree; the first guide that starts wins.
/// </summary>
sealed class TriggerActionSelector : Selector
{
    internal const int NoAction = -1;

    /// <summary>The offered action, a value of Config.ActionType. One run uses it up.</summary>
    public static int ActionType { get; set; } = NoAction;

    protected override bool CanRun() => ActionType != NoAction && base.CanRun();

    protected override void OnEnd() => ActionType = NoAction;
}
