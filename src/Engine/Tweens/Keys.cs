namespace Engine.Tweens;

/// <summary>Keyframe search and interpolation, shared by curves, gradients and animation tracks.</summary>
static class Keys
{
    /// <summary>Index of the first key that is later than the time.</summary>
    public static int After(ReadOnlySpan<float> times, float time)
    {
        int after = 0, end = times.Length;
        while (after < end)
        {
            var middle = (after + end) / 2;
            if (times[middle] <= time) after = middle + 1;
            else end = middle;
        }
        return after;
    }

    /// <summary>The cubic Hermite weights of two adjacent keys and their tangents, for t from 0 to 1.</summary>
    public static (float From, float SlopeOut, float SlopeIn, float To) Weights(float t, float length)
    {
        var back = 1 - t;
        return (back * back * (1 + 2 * t), back * back * t * length, -t * t * back * length, t * t * (3 - 2 * t));
    }
}
