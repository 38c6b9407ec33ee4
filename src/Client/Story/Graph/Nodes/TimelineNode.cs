using System.Globalization;
using Engine.Animating.Timelines;
using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>Plays a cutscene. Its event StopTimeline(i) pauses it until all names of ContinueList[i] have arrived.</summary>
sealed class TimelineNode : StoryBaseNode
{
    public sealed class TimelineData
    {
        /// <summary>Its root has the TimelinePlayer.</summary>
        public SceneObject? TimelinePrefab { get; set; }

        /// <summary>In seconds, and only for the progress. It defaults to the timeline's length.</summary>
        public double Duration { get => field > 0 ? field : TimelinePrefab?.Get<TimelinePlayer>()?.Duration ?? 0; set; }

        /// <summary>In percent.</summary>
        public int progress { get; set; }
    }

    public sealed class TL_ContinueData
    {
        public List<string> ContinueNeedsEvents { get; set; } = [];
    }

    SceneObject? TimelineGo;
    TimelinePlayer? director;
    List<string> curNeedFinishList = [];
    double playingTime;

    [Setting] public TimelineData TimelineInfo { get; set; } = new();
    [Setting] public List<TL_ContinueData> ContinueList { get; set; } = [];

    public override void OnEnter()
    {
        base.OnEnter();
        Listen(GameEvent.TIMELINE_END, OnTimelineEnd);
        Listen(GameEvent.Timeline_Stop, OnTimelineStop);
        Listen(GameEvent.Global_Event, OnGlobalEvent);
        curNeedFinishList = [];
        playingTime = 0;
        TimelineGo = curGraph.LoadTimelinePrefab(TimelineInfo.TimelinePrefab);
        director = TimelineGo?.Get<TimelinePlayer>();
        if (director != null) return;
        Complain("TimelineInfo names no template with a TimelinePlayer on its root");
        OnTimelineEnd(null);
    }

    public override void UpdateNode(float time)
    {
        if (director is not { IsPlaying: true }) return;
        playingTime += time;
        TimelineInfo.progress = Percent(playingTime, TimelineInfo.Duration);
    }

    void OnTimelineStop(object? payload)
    {
        if (!int.TryParse(payload as string, CultureInfo.InvariantCulture, out var index))
            Complain("Timeline上配置的StopTimeline数据不对 不是整数:" + payload);
        else if (index < 0 || index >= ContinueList.Count) Complain("Timeline上配置的StopTimeline数据超过了Graph上配置的长度:" + index);
        else
        {
            curNeedFinishList = [.. ContinueList[index].ContinueNeedsEvents];
            director!.Pause();
        }
    }

    void OnGlobalEvent(object? payload)
    {
        if (payload is string name) curNeedFinishList.Remove(name);
        if (curNeedFinishList.Count == 0) director?.Resume();
    }

    void OnTimelineEnd(object? _)
    {
        TimelineGo?.Destroy();
        TimelineInfo.progress = 0;
        OnFinish();
    }
}
