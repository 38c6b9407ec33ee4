using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A colour gradient with separate keys for colour and alpha. It is constant before the first key and after the last.</summary>
public sealed class Gradient
{
    readonly List<GradientKey<Color>> _colors = [];
    readonly List<GradientKey<float>> _alphas = [];

    /// <summary>Takes one or more keys in any order. Each gives a colour key and an alpha key.</summary>
    public Gradient(params IEnumerable<(float Time, Color Color)> keys) =>
        SetKeys([.. keys.Select(k => new GradientKey<Color>(k.Time, k.Color))],
            [.. keys.Select(k => new GradientKey<float>(k.Time, k.Color.A))]);

    /// <summary>When true nothing is blended: every place takes the value of the first key at or after it.</summary>
    public bool IsStepped { get; set; }

    /// <summary>Sorted by time, and valid until the keys change. Their alpha has no effect.</summary>
    public ReadOnlySpan<GradientKey<Color>> ColorKeys => CollectionsMarshal.AsSpan(_colors);

    /// <summary>Sorted by time, and valid until the keys change.</summary>
    public ReadOnlySpan<GradientKey<float>> AlphaKeys => CollectionsMarshal.AsSpan(_alphas);

    /// <summary>The first colour key and alpha key.</summary>
    public Color StartColor
    {
        get => _colors[0].Value.WithAlpha(_alphas[0].Value);
        set
        {
            _colors[0] = _colors[0] with { Value = value };
            _alphas[0] = _alphas[0] with { Value = value.A };
        }
    }

    /// <summary>The last colour key and alpha key.</summary>
    public Color EndColor
    {
        get => _colors[^1].Value.WithAlpha(_alphas[^1].Value);
        set
        {
            _colors[^1] = _colors[^1] with { Value = value };
            _alphas[^1] = _alphas[^1] with { Value = value.A };
        }
    }

    /// <summary>Replaces all keys, given in any order. It allocates nothing while their number doesn't grow.</summary>
    public void SetKeys(ReadOnlySpan<GradientKey<Color>> colors, ReadOnlySpan<GradientKey<float>> alphas)
    {
        if (colors.IsEmpty || alphas.IsEmpty) throw new ArgumentException("A gradient needs a colour");
        Replace(_colors, colors);
        Replace(_alphas, alphas);
    }

    public void CopyFrom(Gradient other)
    {
        SetKeys(other.ColorKeys, other.AlphaKeys);
        IsStepped = other.IsStepped;
    }

    public Color Evaluate(float time)
    {
        var (from, to, share) = Around(ColorKeys, time);
        var (fromAlpha, toAlpha, alphaShare) = Around(AlphaKeys, time);
        return Color.Lerp(from, to, share).WithAlpha(float.Lerp(fromAlpha, toAlpha, alphaShare));
    }

    /// <summary>The time of the first key of either kind that is later than this time; infinity if there is none.</summary>
    internal float KeyAfter(float time) => MathF.Min(KeyAfter(ColorKeys, time), KeyAfter(AlphaKeys, time));

    static float KeyAfter<T>(ReadOnlySpan<GradientKey<T>> keys, float time)
    {
        foreach (var key in keys)
            if (key.Time > time) return key.Time;
        return float.PositiveInfinity;
    }

    (T From, T To, float Share) Around<T>(ReadOnlySpan<GradientKey<T>> keys, float time)
    {
        var next = 0;
        while (next < keys.Length - 1 && keys[next].Time < time) next++;
        var to = keys[next];
        if (IsStepped || next == 0 || to.Time <= time) return (to.Value, to.Value, 0);
        var from = keys[next - 1];
        return (from.Value, to.Value, (time - from.Time) / (to.Time - from.Time));
    }

    /// <summary>Copies and sorts, keeping the order of keys with equal times. The source may be the list's own span.</summary>
    static void Replace<T>(List<GradientKey<T>> list, ReadOnlySpan<GradientKey<T>> source)
    {
        CollectionsMarshal.SetCount(list, source.Length);
        var keys = CollectionsMarshal.AsSpan(list);
        source.CopyTo(keys);
        for (var i = 1; i < keys.Length; i++)
            for (var k = i; k > 0 && keys[k].Time < keys[k - 1].Time; k--) (keys[k], keys[k - 1]) = (keys[k - 1], keys[k]);
    }
}
