using Engine.Objects;

namespace Client.Story.Graph.Nodes;

sealed class WaitNode : StoryBaseNode
{
    public sealed class WaitData
    {
        /// <summary>In seconds.</summary>
        public float waitTime { get; set; }

        /// <summary>In percent.</summary>
        public int progress { get; set; }
    }

    float playingTime;

    [Setting] public WaitData? data { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        playingTime = 0;
    }

    public override void UpdateNode(float time)
    {
        if (curStatus != NodeStatus.Enter || data == null) return;
        playingTime += time;
        data.progress = Percent(playingTime, data.waitTime);
        if (playingTime < data.waitTime) return;
        data.progress = 0;
        OnFinish();
    }
}
