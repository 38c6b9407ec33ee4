namespace TinyJSON;

/// <summary>The class of Node.empty, its only instance.</summary>
sealed class EmptyNode : Node
{
    public override bool IsAny() => false;
    public override string ToString() => "";
}
