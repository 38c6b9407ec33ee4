using Client.Story.Graph;
using Engine.Objects;

namespace Client.Story.Building.Nodes;

/// <summary>
/// The player clicks a building and confirms the upgrade. After its animation a new building replaces it, with the id of its own template.
/// </summary>
sealed class SLG_UpLevelNode : SLG_Node
{
    SceneEventListener2? eventListener;

    [Setting] public int TargetId { get; set; }
    [Setting] public string UpLevelAnimation { get; set; } = "";

    /// <summary>In seconds.</summary>
    [Setting] public float AnimationDuration { get; set; }
    [Setting] public SceneObject? TargetNewPrefab { get; set; }

    public override void Reset() => Release(eventListener);

    protected override bool TryBegin()
    {
        eventListener = Find(TargetId);
        if (eventListener == null) return false;
        eventListener.SetCurOperation(OperationType.升级);
        eventListener.SetOperationCallBack(StartUpgrade);
        return true;
    }

    void StartUpgrade()
    {
        if (curStatus != NodeStatus.Enter) return;           // a pop-up that was opened during the animation
        if (eventListener != null) eventListener.PlayAnimation(UpLevelAnimation);
        StartCountdown(AnimationDuration);
    }

    protected override void OnCountdownEnd()
    {
        Replace(eventListener, TargetNewPrefab);
        OnFinish();
    }
}
