namespace Engine.Animating;

/// <summary>
/// A layer's current state. Length is in seconds at the state's speed. NormalizedTime is 1 at the clip's end and keeps growing after that,
/// whether or not the clip loops.
/// </summary>
public readonly record struct AnimatorStateInfo(string Name, float Length, float NormalizedTime);
