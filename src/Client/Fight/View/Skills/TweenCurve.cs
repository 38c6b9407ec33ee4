using System.Numerics;

namespace ZorvGame;

/// <summary>A point that travels along a Bezier curve in a given time, and stays at its end.</summary>
sealed class TweenCurve
{
    /// <summary>The start, its handle, the end's handle and the end.</summary>
    public Vector3 from, front, back, to;

    /// <summary>In seconds. Without a duration the trip takes a millisecond.</summary>
    public float duration = 5;

    Bezier? m_curveTween;
    float mFactor;

    public float amountPerDelta => duration > 0 ? 1 / duration : 1000;

    /// <summary>Takes the four points as they are now.</summary>
    public void Play() => m_curveTween = new Bezier(from, front, back, to);

    /// <summary>Advances by these seconds and returns the point; the zero vector before Play.</summary>
    public Vector3 OnUpdate(float delta)
    {
        mFactor = Math.Min(mFactor + amountPerDelta * delta, 1);
        return m_curveTween?.GetPointAtTime(mFactor) ?? default;
    }
}
