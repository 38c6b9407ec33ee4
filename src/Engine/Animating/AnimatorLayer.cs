namespace Engine.Animating;

/// States of which one plays at a time. What several layers move, the last one decides.
public sealed class AnimatorLayer
{
    /// The first is the entry state.
    public AnimatorState[] States { get; set; } = [];

    public AnimatorTransition[] Transitions { get; set; } = [];

    internal AnimatorState? Find(string name) => Array.Find(States, s => s.Name == name);
}
