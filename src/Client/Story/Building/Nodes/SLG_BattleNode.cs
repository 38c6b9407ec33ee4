using Engine.Objects;

namespace Client.Story.Building.Nodes;

/// <summary>The player clicks a building and confirms the fight. The node finishes after the building's animation.</summary>
sealed class SLG_BattleNode : SLG_Node
{
    SceneEventListener2? eventListener;

    [Setting] public int TargetId { get; set; }
    [Setting] public string BattleAnimation { get; set; } = "";

    /// <summary>In seconds.</summary>
    [Setting] public float AnimationDuration { get; set; }

    public override void Reset() => Release(eventListener);

    protected override bool TryBegin()
    {
        eventListener = Find(TargetId);
        if (eventListener == null) return false;
        eventListener.SetCurOperation(OperationType.战斗);
        eventListener.SetOperationCallBack(StartBattle);
        return true;
    }

    void StartBattle()
    {
        if (eventListener != null) eventListener.PlayAnimation(BattleAnimation);
        Release(eventListener);
        StartCountdown(AnimationDuration);
    }
}
