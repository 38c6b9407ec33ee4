using Engine.Objects;
using Engine.Sounds;
using ZorvGame;

namespace Client.Story.Building.Nodes;

/// <summary>A guide that can tell buildings of one id apart by name. At its end it records a tracking event and plays a sound.</summary>
sealed class SLG_GuideNode : SLG_WeakGuideNode
{
    [Setting] public string ObjectName { get; set; } = "";
    [Setting] public SoundClip? Clip { get; set; }

    protected override string TargetName => ObjectName;

    protected override void OnGuideEnd()
    {
        Stat.TrackFacebookEvent(GuidePrefab!.Name);
        OnFinish();
        if (Clip != null) curGraph.PlaySoundEffect(Clip);
    }
}
