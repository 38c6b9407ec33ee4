using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>Puts a template into the scene for as long as the graph plays, and hides the film.</summary>
sealed class LoadResNode : BaseEventNode
{
    [Setting] public SceneObject? ResPrefab { get; set; }

    protected override void OnEnterConditionMet()
    {
        curGraph.LoadGamePrefab(ResPrefab);
        OnFinish();
    }
}
