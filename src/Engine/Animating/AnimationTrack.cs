using System.Numerics;
using Engine.Tweens;

namespace Engine.Animating;

/// <summary>The keyframes with which a clip animates one setting. Immutable.</summary>
public sealed class AnimationTrack
{
    readonly KeyShape _shape;
    readonly float[] _times;
    readonly Vector4[] _values;

    /// <summary>
    /// Creates a track. The path leads from the animator's object to the animated one ("" for itself). The member names a class and its
    /// setting, such as "Transform.LocalPosition". Times must ascend. Unused vector components are 0, and rotations are quaternions.
    /// </summary>
    public AnimationTrack(string path, string member, KeyShape shape, float[] times, Vector4[] values)
    {
        Path = path;
        Channel = Channel.Find(member);
        _shape = shape;
        _times = times;
        _values = values;
        var each = shape == KeyShape.Smooth ? 3 : 1;
        if (times.Length == 0 || values.Length != times.Length * each)
            throw new FormatException($"The track of '{path}' {member} has {times.Length} times, but {values.Length} values");
        for (var i = 1; i < times.Length; i++)
            if (times[i] < times[i - 1])
                throw new FormatException($"The times in the track of '{path}' {member} don't ascend: {times[i]} follows {times[i - 1]}");
        if (!Channel.IsRotation) return;
        // q and -q are the same rotation. Flip keys so that neighbours share a hemisphere and interpolate the short way.
        _values = [.. values];
        for (var i = each; i < values.Length; i += each)
        {
            if (Vector4.Dot(_values[i + each / 2], _values[i - each + each / 2]) >= 0) continue;
            for (var k = 0; k < each; k++) _values[i + k] = -_values[i + k];
        }
    }

    public string Path { get; }

    internal Channel Channel { get; }

    /// <summary>Time of the last key.</summary>
    public float End => _times[^1];

    internal Vector4 Evaluate(float time)
    {
        var value = At(time);
        return Channel.IsRotation ? Vector4.Normalize(value) : value;
    }

    Vector4 At(float time)
    {
        var after = Keys.After(_times, time);
        int a = Math.Max(after - 1, 0), b = Math.Min(after, _times.Length - 1);
        if (_shape != KeyShape.Smooth && (a == b || _shape == KeyShape.Steps)) return _values[a];
        if (a == b) return _values[a * 3 + 1];
        var length = _times[b] - _times[a];
        var t = (time - _times[a]) / length;
        if (_shape == KeyShape.Linear) return Vector4.Lerp(_values[a], _values[b], t);
        var (from, slopeOut, slopeIn, to) = Keys.Weights(t, length);
        return from * _values[a * 3 + 1] + slopeOut * _values[a * 3 + 2] + slopeIn * _values[b * 3] + to * _values[b * 3 + 1];
    }
}
