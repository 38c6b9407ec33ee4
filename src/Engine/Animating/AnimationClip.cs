using Engine.Content;
using Engine.Objects;

namespace Engine.Animating;

/// <summary>Animation tracks and events over time. One clip is shared by all animators that play it.</summary>
public sealed class AnimationClip : Asset
{
    float _length, _longestTrack;
    AnimationTrack[] _tracks = [];
    AnimationEvent[] _events = [];

    /// <summary>The length in seconds. It defaults to the longest track's length, or to 1 for a static pose.</summary>
    public float Length
    {
        get
        {
            if (_length > 0) return _length;
            return _longestTrack > 0 ? _longestTrack : 1;
        }
        set => _length = value;
    }

    /// <summary>Whether the clip restarts at its end instead of holding the last pose.</summary>
    public bool Loops { get; set; }

    public AnimationTrack[] Tracks
    {
        get => _tracks;
        set
        {
            _longestTrack = value.Select(t => t.End).DefaultIfEmpty().Max();
            _tracks = value;
        }
    }

    /// <summary>
    /// Takes the tracks from a model's clip, such as "models/figure/walk", so that a clip file can add events and settings to them.
    /// </summary>
    public string Source
    {
        get;
        set
        {
            Tracks = AssetReference.LoadModelClip(value).Tracks;
            field = value;
        }
    } = "";

    /// <summary>The events, sorted by time. A change also affects animators that are already playing the clip.</summary>
    public AnimationEvent[] Events
    {
        get => _events;
        set => _events = [.. value.OrderBy(e => e.Time)];
    }

    /// <summary>The point of the clip that shows after it has played for this many seconds.</summary>
    internal float TimeWithin(double played) => (float)(Loops ? played % Length : Math.Min(played, Length));
}
