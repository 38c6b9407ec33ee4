namespace TinyJSON;

/// <summary>The one object of this class is Node.empty.</summary>
sealed class EmptyNode : Node
{
    public override bool IsAny() => false;
    public override string ToString() => "";
}
