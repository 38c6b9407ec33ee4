using Client.Story.Graph;
using Engine.Objects;

namespace Client.Story.Building.Nodes;

/// <summary>Shows a panel with an SLG_ForceGuide until its button is clicked.</summary>
sealed class SLG_ForceGuideNode : BaseEventNode
{
    SceneObject? instantObject;

    [Setting] public SceneObject? GuidePrefab { get; set; }

    protected override void OnEnterConditionMet()
    {
        instantObject = curGraph.LoadUIPrefab(GuidePrefab);
        if (instantObject?.Get<SLG_ForceGuide>() is { } guide) guide.SetCallBack(OnFinish);
        else Complain("GuidePrefab needs an SLG_ForceGuide on its root");
    }

    public override void OnFinish()
    {
        instantObject?.Destroy();
        base.OnFinish();
    }
}
