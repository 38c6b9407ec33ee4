namespace TinyJSON;

sealed class ULongNode(ulong value) : Node
{
    public readonly ulong ul = value;

    public override Kind GetKind() => Kind.ULONG;
    public override bool IsULong() => true;
    public override bool IsNumber() => true;
    public override long AsLong() => (long)Math.Min(ul, long.MaxValue);
    public override ulong AsULong() => ul;
    public override double AsNumber() => ul;
    public override string ToString() => ul.ToString();
}
