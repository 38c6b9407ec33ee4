namespace Engine.Animating;

public enum ParameterKind
{
    Float,
    Int,
    Flag,
    /// A flag that goes down when a transition has followed it.
    Trigger,
}

public sealed class AnimatorParameter
{
    public string Name { get; set; } = "";
    public ParameterKind Kind { get; set; }

    /// 1 for a flag that is up.
    public float Default { get; set; }
}
