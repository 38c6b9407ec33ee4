using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>Shows a line of talk until the player clicks it.</summary>
sealed class TalkNode : BaseEventNode
{
    SceneObject? curTalkGo;

    /// <summary>A panel with a UITalk.</summary>
    [Setting] public SceneObject? talkContext { get; set; }

    public override void OnEnter()
    {
        Listen(GameEvent.Talk_End, OnTalkEnd);
        base.OnEnter();
    }

    protected override void OnEnterConditionMet() => curTalkGo = curGraph.LoadUIPrefab(talkContext);

    public override void OnFinish()
    {
        curTalkGo?.Destroy();
        base.OnFinish();
    }

    void OnTalkEnd(object? _)
    {
        if (isEnter) OnFinish();
    }
}
