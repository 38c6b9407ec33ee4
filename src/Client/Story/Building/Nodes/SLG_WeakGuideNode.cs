using Engine.Objects;

namespace Client.Story.Building.Nodes;

/// <summary>Shows a pop-up over a building. Either of its buttons finishes the node.</summary>
class SLG_WeakGuideNode : SLG_Node
{
    CommonBuildingUI? uiSetter;

    /// <summary>With 0, the pop-up needs no building, and stays where its template has it.</summary>
    [Setting] public int TargetId { get; set; }

    /// <summary>A pop-up with a CommonBuildingUI on its root.</summary>
    [Setting] public SceneObject? GuidePrefab { get; set; }

    protected virtual string TargetName => "";

    protected override void OnEnterConditionMet()
    {
        uiSetter = curGraph.LoadUIPrefab(GuidePrefab)?.Get<CommonBuildingUI>();
        if (uiSetter == null) Complain("GuidePrefab needs a CommonBuildingUI on its root");
        uiSetter?.SetBtnInfo(null, OnGuideEnd, OnGuideEnd);
        base.OnEnterConditionMet();
    }

    protected override bool TryBegin()
    {
        if (Find(TargetId, TargetName) is not { } building) return TargetId == 0;
        if (uiSetter != null) uiSetter.SetBtnInfo(building.OperationUIRoot, OnGuideEnd, OnGuideEnd);
        return true;
    }

    protected virtual void OnGuideEnd() => OnFinish();
}
