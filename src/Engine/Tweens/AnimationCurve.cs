namespace Engine.Tweens;

/// A smooth line through keys (cubic Hermite), constant before the first and after the last. Never changes.
public sealed class AnimationCurve
{
    readonly CurveKey[] _keys;

    /// Takes keys in any order.
    public AnimationCurve(params IEnumerable<CurveKey> keys) => _keys = [.. keys.OrderBy(k => k.Time)];

    public ReadOnlySpan<CurveKey> Keys => _keys;

    /// Time of the last key.
    public float End => _keys.Length == 0 ? 0 : _keys[^1].Time;

    /// 0 if there are no keys.
    public float Evaluate(float time)
    {
        int after = 0, end = _keys.Length;              // finds the first key that is later than time
        while (after < end)
        {
            var middle = (after + end) / 2;
            if (_keys[middle].Time <= time) after = middle + 1;
            else end = middle;
        }
        if (after == 0) return _keys.Length == 0 ? 0 : _keys[0].Value;
        if (after == _keys.Length) return _keys[^1].Value;

        ref readonly var a = ref _keys[after - 1];
        ref readonly var b = ref _keys[after];
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent)) return a.Value;
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var back = 1 - t;
        return back * back * ((1 + 2 * t) * a.Value + t * length * a.OutTangent)
            + t * t * ((3 - 2 * t) * b.Value - back * length * b.InTangent);
    }
}
