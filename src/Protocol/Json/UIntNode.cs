namespace TinyJSON;

sealed class UIntNode(uint value) : Node
{
    public readonly uint u = value;

    public override Kind GetKind() => Kind.UINT;
    public override bool IsInt() => u <= int.MaxValue;
    public override bool IsUInt() => true;
    public override bool IsLong() => true;
    public override bool IsNumber() => true;
    public override int AsInt() => IsInt() ? (int)u : base.AsInt();
    public override uint AsUInt() => u;
    public override long AsLong() => u;
    public override double AsNumber() => u;
    public override string ToString() => u.ToString();
}
