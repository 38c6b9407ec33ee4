using Engine;
using Engine.Frames;
using Engine.Tweens;

namespace Client.WorldMap.Fog;

/// <summary>The two colours between which a highlight pulses.</summary>
sealed record TwinColor
{
    public Color start_color, end_color;

    /// <summary>The length of one pulse in seconds.</summary>
    public float speed = 1;

    /// <summary>A copy of the colours of a twinkle type. Types other than 1 to 3 get the first entry.</summary>
    internal static TwinColor Of(List<TwinColor> list, int type) => list[type is >= 1 and <= 3 ? type : 0] with { };

    /// <summary>The colour now, of a pulse that began at this real time.</summary>
    internal Color Now(float beginTime, AnimationCurve curve)
    {
        var phase = speed == 0 ? 0 : (Clock.RealTime - beginTime) / speed;
        return Color.Lerp(start_color, end_color, Math.Clamp(curve.Evaluate((float)(phase % 1)), 0, 1));
    }
}
