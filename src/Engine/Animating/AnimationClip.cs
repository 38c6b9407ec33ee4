using Engine.Content;
using Engine.Models;
using Engine.Objects;

namespace Engine.Animating;

/// <summary>What moves over time. Shared by all animators that play it.</summary>
public sealed class AnimationClip : Asset
{
    float _length, _longestTrack;
    AnimationTrack[] _tracks = [];
    AnimationEvent[] _events = [];

    /// <summary>In seconds; that of the longest track unless set. A mere pose takes a second.</summary>
    public float Length
    {
        get => _length > 0 ? _length : _longestTrack > 0 ? _longestTrack : 1;
        set => _length = value;
    }

    /// <summary>Begins again after its end, in place of standing there.</summary>
    public bool Loops { get; set; }

    public AnimationTrack[] Tracks
    {
        get => _tracks;
        set => (_tracks, _longestTrack) = (value, value.Select(t => t.End).DefaultIfEmpty().Max());
    }

    /// <summary>"models/figure/walk" takes the tracks of that model's clip; for files, which add events and the rest.</summary>
    public string Source
    {
        get;
        set
        {
            var slash = value.LastIndexOf('/');
            var model = Resources.Load<Model>(value[..Math.Max(slash, 0)]) ?? throw new FormatException($"'{value}' should be a model's path, a slash and the name of a clip");
            Tracks = model.Clips.FirstOrDefault(c => c.Name == value[(slash + 1)..])?.Tracks
                ?? throw new FormatException($"'{value}': that model's clips are {string.Join(", ", model.Clips.Select(c => c.Name))}");
            field = value;
        }
    } = "";

    /// <summary>Whoever plays the clip raises them from now on.</summary>
    public AnimationEvent[] Events
    {
        get => _events;
        set => _events = [.. value.OrderBy(e => e.Time)];
    }
}
