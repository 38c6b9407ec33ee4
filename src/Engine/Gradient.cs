using Engine.Tweens;

namespace Engine;

/// <summary>A colour gradient. It is constant before the first key and after the last. Immutable.</summary>
public sealed class Gradient
{
    readonly float[] _times;
    readonly Color[] _colors;

    /// <summary>Takes one or more keys, in any order.</summary>
    public Gradient(params IEnumerable<(float Time, Color Color)> keys)
    {
        var sorted = keys.OrderBy(k => k.Time).ToArray();
        if (sorted.Length == 0) throw new ArgumentException("A gradient needs a colour");
        _times = Array.ConvertAll(sorted, k => k.Time);
        _colors = Array.ConvertAll(sorted, k => k.Color);
    }

    public Color Evaluate(float time)
    {
        var after = Keys.After(_times, time);
        if (after == 0) return _colors[0];
        if (after == _times.Length) return _colors[^1];
        return Color.Lerp(_colors[after - 1], _colors[after], (time - _times[after - 1]) / (_times[after] - _times[after - 1]));
    }
}
