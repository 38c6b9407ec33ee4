namespace Engine.Animating;

/// <summary>
/// The state that a layer is in. The length is in seconds at the state's own speed;
/// the normalised time is 1 at the end and runs on, through every loop and also in states that stand there.
/// </summary>
public readonly record struct AnimatorStateInfo(string Name, float Length, float NormalizedTime);
