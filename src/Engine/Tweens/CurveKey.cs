namespace Engine.Tweens;

/// <summary>
/// A key of a curve, with its incoming and outgoing tangents. An infinite tangent makes a step: the earlier value holds until the next key.
/// </summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);
