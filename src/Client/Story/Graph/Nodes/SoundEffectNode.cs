/*
 * Starts a clip on entry, then adds up the times given to UpdateNode and finishes once they reach
 * Duration, without asking the sound itself.
 */
using Engine.Objects;
using Engine.Sounds;

namespace Client.Story.Graph.Nodes;

/// <summary>Plays a sound once, and waits for it.</summary>
sealed class SoundEffectNode : StoryBaseNode
{
    public sealed class SoundEffectData
    {
        public SoundClip? clip { get; set; }

        /// <summary>The seconds to wait. It defaults to the clip's length.</summary>
        public double Duration { get => field >= 0 ? field : clip?.Length ?? 0; set; } = -1;

        /// <summary>In percent.</summary>
        public int progress { get; set; }
    }

    double playingTime;

    [Setting] public SoundEffectData? data { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        playingTime = 0;
        if (data == null) Complain("音频数据不存在");
        else curGraph.PlaySoundEffect(data.clip);
    }

    public override void UpdateNode(float time)
    {
        if (data == null) return;
        playingTime += time;
        data.progress = Percent(playingTime, data.Duration);
        // With a Duration of 2 and steps of 0.9, the third step reaches 2.7 and finishes. With
        // neither clip nor Duration set, the limit is 0 and the first update finishes.
        if (playingTime < data.Duration) return;
        playingTime = 0;
        data.progress = 0;
        OnFinish();
    }

    public override string ToString() => "节点:SoundEffectNode " + (data?.clip?.Name ?? "音频为空");
}
