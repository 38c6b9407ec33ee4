using System.Globalization;

namespace ZorvGame;

/// <summary>
/// Arithmetic on fixed-point numbers: 64-bit integers that count 1/65536ths. The battle computes with these so that it gives
/// the same result on every machine. Nothing here throws: a division by zero gives 0, and an overflow wraps.
/// </summary>
static partial class FixedMath
{
    public const int SHIFT_AMOUNT = 16;
    public const long One = 1L << SHIFT_AMOUNT;
    public const long Half = One / 2;
    public const float OneF = One;
    public const double OneD = One;
    public const long Pi = 205887;
    public const long TwoPi = 411774;
    public const long HalfPi = 102943;

    /// <summary>About 0.001.</summary>
    public const long Epsilon = 64;

    /// <summary>The largest value that can still be the dividend of <see cref="Div(long, long)"/>.</summary>
    public const long MaxFixedNumber = long.MaxValue >> SHIFT_AMOUNT;

    const long Fraction = One - 1;

    public static long Create(long n) => n << SHIFT_AMOUNT;

    public static long Create(long numerator, long denominator) => Div(numerator, denominator);

    public static long Create(float value) => (long)(value * OneD);

    public static long Create(double value) => (long)(value * OneD);

    public static long Add(long a, long b) => a + b;

    public static long Sub(long a, long b) => a - b;

    /// <summary>Multiplies two fixed-point numbers, rounding toward minus infinity.</summary>
    public static long Mul(long a, long b) => a * b >> SHIFT_AMOUNT;

    /// <summary>An int argument is a whole number, not a fixed-point one: Mul(a, 65536) is not Mul(a, One).</summary>
    public static long Mul(long a, int n) => a * n;

    public static long Mul(long a, float factor) => Mul(a, Create(factor));

    /// <summary>Divides two fixed-point numbers, rounding toward zero.</summary>
    public static long Div(long a, long b) => Quotient(a << SHIFT_AMOUNT, b);

    /// <summary>An int argument is a whole number, not a fixed-point one: Div(a, 65536) is not Div(a, One).</summary>
    public static long Div(long a, int n) => Quotient(a, n);

    public static long Remainder(long a, long b) => b switch { 0 => a, -1 => 0, _ => a % b };

    public static long Mod(long a, long b) => Remainder(a, b);

    /// <summary>The square root, rounded down to eight fraction bits. A negative argument gives 0.</summary>
    public static long Sqrt(long a)
    {
        if (a <= 0)
            return 0;
        // The double root is off by one at most, and only for values that a double can't hold exactly.
        var root = (ulong)(long)Math.Sqrt(a);
        if (root * root > (ulong)a)
            root--;
        else if ((root + 1) * (root + 1) <= (ulong)a)
            root++;
        return (long)root << (SHIFT_AMOUNT / 2);
    }

    public static long Abs(long a) => a < 0 ? -a : a;

    public static bool AbsMoreThan(long a, long b) => Abs(a) > b;

    public static bool AbsLessThan(long a, long b) => Abs(a) < b;

    /// <summary>The same as <see cref="Floor"/>, also for negative numbers.</summary>
    public static long Truncate(long a) => Floor(a);

    public static long Floor(long a) => a & ~Fraction;

    /// <summary>Exact halves round down.</summary>
    public static long Round(long a) => Floor(a + Half - 1);

    public static long Ceil(long a) => Floor(a + Fraction);

    /// <summary>Rounds toward minus infinity.</summary>
    public static int ToInt(long a) => (int)(a >> SHIFT_AMOUNT);

    public static int RoundToInt(long a) => ToInt(a + Half - 1);

    public static int CeilToInt(long a) => ToInt(a + Fraction);

    public static float ToFloat(long a) => (float)ToDouble(a);

    public static float ToPreciseFloat(long a) => ToFloat(a);

    public static double ToDouble(long a) => a / OneD;

    public static double ToFormattedDouble(long a) => Math.Round(ToDouble(a), 2, MidpointRounding.AwayFromZero);

    public static string GetString(long a) =>
        Math.Round(ToDouble(a), 4, MidpointRounding.AwayFromZero).ToString(CultureInfo.InvariantCulture);

    public static long Lerp(long from, long to, long t)
    {
        if (t <= 0) return from;
        return t >= One ? to : (to * t + (One - t) * from) >> SHIFT_AMOUNT;
    }

    public static long Min(long a, long b) => Math.Min(a, b);

    public static long Max(long a, long b) => Math.Max(a, b);

    public static long Min(long a, long b, long c, long d) => Min(Min(a, b), Min(c, d));

    public static long Max(long a, long b, long c, long d) => Max(Max(a, b), Max(c, d));

    public static long Clamp(long a, long min, long max) => a < min ? min : Min(a, max);

    public static long ClampOne(long a) => Clamp(a, -One, One);

    public static long MoveTowards(long from, long to, long maxAmount)
    {
        if (from == to) return from;
        return from < to ? Min(from + maxAmount, to) : Max(from - maxAmount, to);
    }

    public static int Sign(long a) => Math.Sign(a);

    // Dividing the smallest long by -1 would throw.
    static long Quotient(long a, long b) => b switch { 0 => 0, -1 => -a, _ => a / b };
}
