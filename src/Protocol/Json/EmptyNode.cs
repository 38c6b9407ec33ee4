namespace TinyJSON;

/// The one object of this class is Node.empty.
sealed class EmptyNode : Node
{
    public override bool IsAny() => false;
    public override string ToString() => "";
}
