using Engine.Objects;

namespace Engine.Animating;

/// <summary>Binds a clip's tracks to the components that they animate below one animator.</summary>
sealed class ClipBinding
{
    public static readonly ClipBinding None = new();

    readonly AnimationClip? _clip;
    readonly List<(AnimationTrack Track, Component Target)> _parts = [];

    ClipBinding() { }

    public ClipBinding(AnimationClip clip, Transform root)
    {
        _clip = clip;
        foreach (var track in clip.Tracks)
        {
            var item = track.Path == "" ? root : root.Find(track.Path);
            if (item?.SceneObject.Get(track.Channel.Component) is { } target) _parts.Add((track, target));
            else Log.Warning("scene",
                $"Clip '{clip.Name}' moves a {track.Channel.Component.Name} at '{track.Path}', but '{root.SceneObject.Path}' has none "
                    + "there");
        }
    }

    public IReadOnlyList<(AnimationTrack Track, Component Target)> Parts => _parts;

    /// <summary>Applies the clip's pose at this time. A weight below 1 blends from the current values towards that pose.</summary>
    public void Show(double time, float weight)
    {
        if (_clip is null) return;
        var at = _clip.TimeWithin(time);
        foreach (var (track, target) in _parts)
        {
            if (target.IsDestroyed) continue;
            var value = track.Evaluate(at);
            if (weight < 1) value = track.Channel.Blend(track.Channel.Get(target), value, weight);
            track.Channel.Set(target, value);
        }
    }
}
