using Client.Story.Graph.Parts;
using Engine;
using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>
/// Shows a panel until its events have arrived. Without events it finishes first, and the panel then stays as long as the graph.
/// </summary>
sealed class EventUINode : BaseEventNode
{
    SceneObject? ui;
    bool playing;               // the panel's closing animation

    [Setting] public SceneObject? UIPrefab { get; set; }

    public override void OnEnter()
    {
        ui = null;
        playing = false;
        base.OnEnter();
        ui = curGraph.LoadUIPrefab(UIPrefab);
        if (ui != null) Log.Info("story", "实例化成功" + ui.Name);
    }

    protected override void OnEnterConditionMet()
    {
        if (playing) return;
        playing = ui != null && ui.GetBelow<CloseAnimation>()?.Play(OnFinish) == true;
        if (!playing) OnFinish();
    }

    public override void OnFinish()
    {
        ui?.Destroy();
        base.OnFinish();
    }
}
