using System.Numerics;
using static ZorvGame.FixedMath;

namespace ZorvGame;

/// <summary>A fixed-point vector whose y is the height.</summary>
struct Vector3d
{
    public long x;
    public long y;
    public long z;

    /// <summary>Long arguments are fixed-point numbers.</summary>
    public Vector3d(long x, long y, long z)
    {
        this.x = x;
        this.y = y;
        this.z = z;
    }

    /// <summary>Int arguments are whole units.</summary>
    public Vector3d(int x, int y, int z) : this(Create(x), Create(y), Create(z))
    {
    }

    public Vector3d(float x, float y, float z) : this(Create(x), Create(y), Create(z))
    {
    }

    public static long Distance(Vector3d a, Vector3d b) => new Vector3d(a.x - b.x, a.y - b.y, a.z - b.z).Magnitude();

    public readonly Vector2d ToVector2d() => new(x, z);

    public readonly Vector3 ToVector3() => new(ToFloat(x), ToFloat(y), ToFloat(z));

    public void SetVector2d(Vector2d v)
    {
        x = v.x;
        z = v.y;
    }

    public void Add(Vector3d v) => this = new Vector3d(x + v.x, y + v.y, z + v.z);

    public void Add(Vector2d v) => Add(v.ToVector3d());

    /// <summary>A long factor is a fixed-point number.</summary>
    public void Mul(long factor) => this = new Vector3d(FixedMath.Mul(x, factor), FixedMath.Mul(y, factor), FixedMath.Mul(z, factor));

    /// <summary>An int factor is a whole number.</summary>
    public void Mul(int n) => this = new Vector3d(x * n, y * n, z * n);

    public void Normalize()
    {
        var length = Magnitude();
        this = new Vector3d(Div(x, length), Div(y, length), Div(z, length));
    }

    public override readonly string ToString() => $"({GetString(x)}, {GetString(y)}, {GetString(z)})";

    readonly long Magnitude() => Sqrt(FixedMath.Mul(x, x) + FixedMath.Mul(y, y) + FixedMath.Mul(z, z));
}
