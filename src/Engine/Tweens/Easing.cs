namespace Engine.Tweens;

public static class Easing
{
    /// <summary>
    /// The "in" form of each easing family, from (0, 0) to (1, 1), in the order of Ease. The "out" and "in-out" forms are derived from it.
    /// </summary>
    static readonly Func<float, float>[] s_families =
    [
        static t => 1 - MathF.Cos(t * MathF.PI / 2),
        static t => t * t,
        static t => t * t * t,
        static t => t * t * t * t,
        static t => t * t * t * t * t,
        static t => t == 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        static t => 1 - MathF.Sqrt(1 - t * t),
        static t => t == 0 ? 0 : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1.075f) * MathF.Tau / 0.3f),
        static t => t * t * (2.70158f * t - 1.70158f),          // Back: undershoots by 10% first
        static t => 1 - BounceOut(1 - t),
        static t => t * Flash(t),
    ];

    /// <summary>The eased progress for t from 0 to 1. Some eases overshoot that range. Unknown values use the default, OutQuad.</summary>
    public static float Evaluate(Ease ease, float t)
    {
        if (t <= 0) return 0;
        if (t >= 1) return 1;
        if (ease == Ease.Linear) return t;
        if (ease == Ease.Flash) return Flash(t);
        var number = (int)ease - (ease < Ease.Flash ? 2 : 3);        // skip Flash, which has only one form
        if (number < 0 || number >= 3 * s_families.Length) number = Ease.OutQuad - Ease.InSine;
        var into = s_families[number / 3];
        return (number % 3) switch
        {
            0 => into(t),
            1 => 1 - into(1 - t),
            _ => t < 0.5f ? into(2 * t) / 2 : 1 - into(2 - 2 * t) / 2,
        };
    }

    /// <summary>Goes from 0 to 1, back to 0, and to 1 again.</summary>
    static float Flash(float t) => 1 - MathF.Abs(3 * t % 2 - 1);

    /// <summary>Four arcs, each lower than the one before.</summary>
    static float BounceOut(float t)
    {
        const float scale = 7.5625f, width = 2.75f;
        var (middle, floor) = t switch
        {
            < 1 / width => (0f, 0f),
            < 2 / width => (1.5f / width, 0.75f),
            < 2.5f / width => (2.25f / width, 0.9375f),
            _ => (2.625f / width, 0.984375f),
        };
        return scale * (t - middle) * (t - middle) + floor;
    }
}
