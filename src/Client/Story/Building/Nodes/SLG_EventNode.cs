using Client.Story.Graph;

namespace Client.Story.Building.Nodes;

/// <summary>A gate: it only joins EnterEvents to SendEvents.</summary>
sealed class SLG_EventNode : BaseEventNode
{
    protected override void OnEnterConditionMet() => OnFinish();
}
