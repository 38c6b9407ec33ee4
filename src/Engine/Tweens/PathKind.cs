namespace Engine.Tweens;

/// <summary>How a path joins its points.</summary>
public enum PathKind
{
    Linear,

    /// <summary>A smooth curve through all points.</summary>
    CatmullRom,

    /// <summary>The points come in threes: a segment's end, the control point of its start, and the control point of its end.</summary>
    CubicBezier,
}
