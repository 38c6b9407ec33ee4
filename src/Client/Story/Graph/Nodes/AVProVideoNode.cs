using Engine.Objects;

namespace Client.Story.Graph.Nodes;

/// <summary>Plays a film. It finishes at the film's end, or when another film node is entered.</summary>
sealed class AVProVideoNode : StoryBaseNode
{
    public sealed class AVProVideoData
    {
        /// <summary>In the package "video", with the file's ending.</summary>
        public string path { get; set; } = "";
        public bool loop { get; set; }

        /// <summary>In percent.</summary>
        public int progress { get; set; }
    }

    [Setting] public AVProVideoData? data { get; set; }

    /// <summary>Without this, the last picture stays.</summary>
    [Setting] public bool HideVideoOnEnd { get; set; }

    public override void OnEnter()
    {
        base.OnEnter();
        Listen(GameEvent.AVPROVIDEO_PLAYEND, OnVideoEnd);
        if (data == null) Complain("视频数据不存在");
        else curGraph.PlayAVProVideo(data.path, data.loop);
    }

    public override void UpdateNode(float time) => data?.progress = (int)(Player.GetAVProVideoTime() * 100);

    public override void OnFinish()
    {
        data?.progress = 0;
        base.OnFinish();
    }

    void OnVideoEnd(object? _)
    {
        if (HideVideoOnEnd) Player.ShowAVProVideo(false);
        OnFinish();
    }

    public override string ToString() => "节点:AVProVideoNode " + (data?.path ?? "视频为空");
}
