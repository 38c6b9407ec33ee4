namespace TinyJSON;

sealed class BoolNode(bool value) : Node
{
    public readonly bool b = value;

    public override Kind GetKind() => Kind.BOOLEAN;
    public override bool IsBool() => true;
    public override bool AsBool() => b;
    public override string ToString() => b.ToString();
}
