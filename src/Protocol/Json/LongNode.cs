namespace TinyJSON;

/// <summary>A 64-bit integer. AsInt doesn't work on it, however small the value is.</summary>
sealed class LongNode(long value) : Node
{
    public readonly long l = value;

    public override Kind GetKind() => Kind.LONG;
    public override bool IsLong() => true;
    public override bool IsNumber() => true;
    public override long AsLong() => l;
    public override double AsNumber() => l;
    public override string ToString() => l.ToString();
}
