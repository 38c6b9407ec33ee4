namespace Engine.Animating;

public enum ParameterKind
{
    Float,
    Int,
    Flag,
    /// <summary>A flag that goes down when a transition has followed it.</summary>
    Trigger,
}

public sealed class AnimatorParameter
{
    public string Name { get; set; } = "";
    public ParameterKind Kind { get; set; }

    /// <summary>1 for a flag that is up.</summary>
    public float Default { get; set; }
}
