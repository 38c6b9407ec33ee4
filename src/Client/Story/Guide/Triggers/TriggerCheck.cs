using Engine.Trees;

namespace BTGuide.Trigger;

/// <summary>A condition of a trigger. It decides once, when it starts.</summary>
abstract class TriggerCheck : TreeTask
{
    bool _canTrigger;

    protected abstract bool Holds();

    protected sealed override void OnStart() => _canTrigger = Holds();

    protected sealed override TreeStatus OnStep() => _canTrigger ? TreeStatus.Success : TreeStatus.Failure;
}
