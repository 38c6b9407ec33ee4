using Engine.Objects;

namespace Client.Story.Building.Nodes;

/// <summary>Puts a template at the scene's root for some time. It is not below the story's canvas, so it must bring its own.</summary>
sealed class SLG_LoadUINode : SLG_Node
{
    SceneObject? instantObject;

    [Setting] public SceneObject? UIPrefab { get; set; }

    /// <summary>In seconds.</summary>
    [Setting] public float Duration { get; set; }

    protected override bool TryBegin()
    {
        instantObject = curGraph.Own(UIPrefab?.Copy());
        StartCountdown(Duration);
        return true;
    }

    protected override void OnCountdownEnd()
    {
        instantObject?.Destroy();
        OnFinish();
    }
}
