namespace TinyJSON;

sealed class StringNode(string value) : Node
{
    public readonly string s = value;

    public override Kind GetKind() => Kind.STRING;
    public override bool IsString() => true;
    public override string AsString() => s;
    public override string ToString() => s;
}
