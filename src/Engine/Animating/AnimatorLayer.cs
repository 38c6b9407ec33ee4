namespace Engine.Animating;

/// <summary>States of which one plays at a time. What several layers move, the last one decides.</summary>
public sealed class AnimatorLayer
{
    /// <summary>The first is the entry state.</summary>
    public AnimatorState[] States { get; set; } = [];

    public AnimatorTransition[] Transitions { get; set; } = [];

    internal AnimatorState? Find(string name) => Array.Find(States, s => s.Name == name);
}
