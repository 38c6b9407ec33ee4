namespace TinyJSON;

sealed class IntNode(int value) : Node
{
    public readonly int i = value;

    public override Kind GetKind() => Kind.INT;
    public override bool IsInt() => true;
    public override bool IsUInt() => i >= 0;
    public override bool IsLong() => true;
    public override bool IsNumber() => true;
    public override int AsInt() => i;
    public override uint AsUInt() => IsUInt() ? (uint)i : base.AsUInt();
    public override long AsLong() => i;
    public override double AsNumber() => i;
    public override string ToString() => i.ToString();
}
