namespace Engine.Tweens;

/// <summary>
/// A point of a curve, with the slopes at which the curve comes in and goes out.
/// An infinite slope makes a step: the value before holds until the next key.
/// </summary>
public readonly record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);
