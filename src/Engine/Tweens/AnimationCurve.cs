namespace Engine.Tweens;

/// <summary>A cubic Hermite curve through keys. It is constant before the first key and after the last. Immutable.</summary>
public sealed class AnimationCurve
{
    readonly CurveKey[] _keys;
    readonly float[] _times;

    /// <summary>Takes keys in any order.</summary>
    public AnimationCurve(params IEnumerable<CurveKey> keys)
    {
        _keys = [.. keys.OrderBy(k => k.Time)];
        _times = Array.ConvertAll(_keys, k => k.Time);
    }

    internal IReadOnlyList<CurveKey> KeyList => _keys;

    /// <summary>Time of the last key.</summary>
    public float End => _times.Length == 0 ? 0 : _times[^1];

    /// <summary>The curve's value at this time, or 0 if it has no keys.</summary>
    public float Evaluate(float time)
    {
        var after = Keys.After(_times, time);
        if (after == 0) return _keys.Length == 0 ? 0 : _keys[0].Value;
        if (after == _keys.Length) return _keys[^1].Value;
        ref readonly var a = ref _keys[after - 1];
        ref readonly var b = ref _keys[after];
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent)) return a.Value;
        var length = b.Time - a.Time;
        var (from, slopeOut, slopeIn, to) = Keys.Weights((time - a.Time) / length, length);
        return from * a.Value + slopeOut * a.OutTangent + slopeIn * b.InTangent + to * b.Value;
    }
}
