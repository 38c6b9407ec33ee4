using Engine.Drawing;
using Engine.Objects;

namespace ZorvGame;

/// <summary>What every open timeline has, the battle's as well as those of scripts.</summary>
sealed class OpenTimeline(TimelineCsvData row)
{
    /// <summary>The handle of the entity that holds the timeline's object.</summary>
    public int myTLEntityId;

    /// <summary>Announces the timeline's end.</summary>
    public int tlEndEventTimer = TimelineManager.NoTimer;

    public Camera[] Cameras = [];

    public TimelineCsvData Row => row;

    /// <summary>Null until it has loaded.</summary>
    public SceneObject? Object => EntityMgr.Instance.GetEnity(myTLEntityId)?.m_object;
}
