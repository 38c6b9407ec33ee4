namespace Engine.Animating;

/// <summary>A set of states of which one plays at a time. If several layers animate the same setting, the last layer wins.</summary>
public sealed class AnimatorLayer
{
    /// <summary>The first is the entry state.</summary>
    public AnimatorState[] States { get; set; } = [];

    public AnimatorTransition[] Transitions { get; set; } = [];

    internal AnimatorState? Find(string name) => Array.Find(States, s => s.Name == name);
}
