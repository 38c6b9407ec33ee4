using System.Globalization;

namespace TinyJSON;

sealed class NumberNode(double value) : Node
{
    public readonly double d = value;

    public override Kind GetKind() => Kind.DOUBLE;
    public override bool IsInt() => true;
    public override bool IsLong() => true;
    public override bool IsNumber() => true;
    public override int AsInt() => (int)d;
    public override long AsLong() => (long)d;
    public override double AsNumber() => d;
    public override string ToString() => d.ToString("G15", CultureInfo.InvariantCulture);
}
