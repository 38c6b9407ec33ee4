namespace TinyJSON;

sealed class NullNode : Node
{
    public override Kind GetKind() => Kind.NULL;
    public override bool IsNull() => true;
    public override string ToString() => "null";
}
