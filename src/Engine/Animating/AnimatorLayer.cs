namespace Engine.Animating;

/// <summary>A set of states of which one plays at a time. A later layer covers the earlier ones, as far as its weight says.</summary>
public sealed class AnimatorLayer
{
    /// <summary>The initial weight, from 0 (no effect) to 1.</summary>
    public float Weight { get; set; } = 1;

    /// <summary>The first is the entry state.</summary>
    public AnimatorState[] States { get; set; } = [];

    public AnimatorTransition[] Transitions { get; set; } = [];

    internal AnimatorState? Find(string name)
    {
        foreach (var state in States)
            if (state.Name == name) return state;
        return null;
    }
}
