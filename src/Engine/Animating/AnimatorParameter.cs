namespace Engine.Animating;

public enum ParameterKind
{
    Float,
    Int,
    Flag,
    /// <summary>A flag that is cleared when a transition consumes it.</summary>
    Trigger,
}

public sealed class AnimatorParameter
{
    public string Name { get; set; } = "";
    public ParameterKind Kind { get; set; }

    /// <summary>The initial value. For a flag, 1 means true.</summary>
    public float Default { get; set; }
}
