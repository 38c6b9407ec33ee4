using Engine.Objects;

namespace Client.Story.Building.Nodes;

/// <summary>The player drags the first building onto the second. After the second one's animation, a new building replaces both.</summary>
sealed class SLG_CombineNode : SLG_Node
{
    SceneEventListener2? Building1, Building2;

    [Setting] public int TargetId1 { get; set; }
    [Setting] public int TargetId2 { get; set; }
    [Setting] public string CombineAnimation { get; set; } = "";

    /// <summary>In seconds.</summary>
    [Setting] public float AnimationDuration { get; set; }
    [Setting] public SceneObject? CombineNewPrefab { get; set; }
    [Setting] public int NewBuildId { get; set; }

    public override void Reset() => Release(Building1);

    protected override bool TryBegin()
    {
        Building1 = Find(TargetId1);
        Building2 = Find(TargetId2);
        if (Building1 == null || Building2 == null) return false;
        Building1.SetCurOperation(OperationType.合成);
        Building1.SetDragCallBack(OnDrop);
        return true;
    }

    void OnDrop(SceneEventListener2 dropped)
    {
        Building2 = Find(TargetId2);
        if (Building2 == null || !dropped.CheckIsOverlap(Building2))
        {
            dropped.ResetToOriginalPosition();
            return;
        }
        dropped.Remove();
        Building2.PlayAnimation(CombineAnimation);
        StartCountdown(AnimationDuration);
    }

    protected override void OnCountdownEnd()
    {
        Replace(Building2, CombineNewPrefab)?.BuildingId = NewBuildId;
        OnFinish();
    }
}
