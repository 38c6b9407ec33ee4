using System.Numerics;
using Engine.Objects;

namespace Engine.Animating;

/// <summary>
/// A state's clips, bound to one animator. A plain state has one clip; a blend state has several, with a weight for each.
/// </summary>
sealed class StateBinding
{
    readonly AnimatorState _state;
    readonly (AnimationTrack Track, AnimatorPose.Slot Slot)[][] _parts;
    readonly float[] _weights;
    Vector2 _at = new(float.NaN);

    public StateBinding(AnimatorState state, Transform root, AnimatorPose pose)
    {
        _state = state;
        var clips = state.IsBlend ? Array.ConvertAll(state.Blend, point => point.Clip) : [state.Clip];
        _parts = Array.ConvertAll(clips, clip =>
        {
            if (clip is null) return [];
            var parts = new ClipBinding(clip, root).Parts;
            return parts.Select(part => (part.Track, pose.SlotOf(part.Track.Channel, part.Target))).ToArray();
        });
        _weights = new float[clips.Length];
        _weights[0] = 1;
    }

    /// <summary>
    /// The seconds that one unit of the state's time takes. For a blend state that is the weighted mean of its clips' lengths.
    /// </summary>
    public float TimeScale { get; private set; } = 1;

    /// <summary>
    /// Weighs a blend state's clips by gradient bands: a clip's weight falls from 1 at its own point to 0 at the nearest neighbour in
    /// that direction.
    /// </summary>
    public void Weigh(Vector2 at)
    {
        if (at == _at) return;
        _at = at;
        var points = _state.Blend;
        var sum = 0f;
        for (var i = 0; i < points.Length; i++)
        {
            var weight = 1f;
            foreach (var other in points)
            {
                var way = other.At - points[i].At;
                if (way != Vector2.Zero) weight = Math.Min(weight, 1 - Vector2.Dot(at - points[i].At, way) / way.LengthSquared());
            }
            _weights[i] = Math.Max(weight, 0);
            sum += _weights[i];
        }
        TimeScale = 0;
        for (var i = 0; i < points.Length; i++)
        {
            _weights[i] /= sum;
            TimeScale += _weights[i] * (points[i].Clip?.Length ?? 1);
        }
    }

    /// <summary>Adds the state's pose at this time to the current layer of the animator's pose.</summary>
    public void Sample(double time, float weight)
    {
        for (var i = 0; i < _parts.Length; i++)
        {
            var share = weight * _weights[i];
            if (!(share > 0) || (_state.IsBlend ? _state.Blend[i].Clip : _state.Clip) is not { } clip) continue;
            var at = clip.TimeWithin(_state.IsBlend ? time * clip.Length : time);
            foreach (var (track, slot) in _parts[i]) slot.Add(track.Evaluate(at), share);
        }
    }
}
