using System.Numerics;
using Xunit;
using ZorvGame;
using static ZorvGame.FixedMath;

namespace Client.Tests.Fight.Simulation;

public sealed class NumberTests
{
    [Fact]
    public void Each_operation_rounds_its_own_way()
    {
        (string What, long Got, long Expected)[] cases =
        [
            ("a product rounds down", Mul(-1L, 1L), -1),
            ("an int factor is whole", Mul(3L, 65536), 3 * One),
            ("ToInt rounds down", ToInt(-FixedMath.Half), -1),
            ("a quotient rounds toward zero", Create(-1, 3), -21845),
            ("a float is cut", Create(1.9999f), 131065),
            ("division by zero", Div(One, 0L) + Div(One, 0), 0),
            ("the smallest number by -1", Div(long.MinValue, -1), long.MinValue),
            ("remainder by zero", Remainder(7, 0), 7),
            ("a half rounds down", Round(One + FixedMath.Half), One),
            ("more than a half rounds up", Round(One + FixedMath.Half + 1), 2 * One),
            ("ceiling", Ceil(1), One),
            ("lerp", Lerp(One, 3 * One, One / 4), One + FixedMath.Half),
            ("moving stops at the goal", MoveTowards(10, 4, 100), 4),
            ("the root of one raw unit", Sqrt(1), 256),
            ("the root of the largest number", Sqrt(long.MaxValue), 3037000499L << 8),
            ("just below a large square", Sqrt(3037000499L * 3037000499L - 1), 3037000498L << 8),
            ("cos 120", CustomMath.GetCos(120), -FixedMath.Half),
            ("cos -180", CustomMath.GetCos(-180), -One),
            ("cos 2", CustomMath.GetCos(2), 65470),
            ("sin -330", CustomMath.GetSin(-330), FixedMath.Half),
            ("sin 210", CustomMath.GetSin(210), -FixedMath.Half),
            ("sin 1", CustomMath.GetSin(1), 1114),
        ];
        Assert.All(cases, c => Assert.True(c.Got == c.Expected, $"{c.What}: {c.Got}, not {c.Expected}"));
    }

    [Fact]
    public void Vectors_turn_clockwise_and_a_zero_vector_stays_zero()
    {
        Assert.Equal(Vector2d.down, Vector2d.right.Rotated(0, One));
        Assert.Equal(new Vector2d(1, -5), new Vector2d(5, 1).TurnedBy(Vector2d.FromHeading(90)));
        Assert.Equal(new Vector2d(39321L, 52428L), CAlgoFP.CalcDir(new Vector2d(3, 4)));
        Assert.Equal(Vector2d.zero, CAlgoFP.CalcDir(Vector2d.one, Vector2d.one));
        Assert.Equal(Vector2d.zero, Vector2d.one / 0);
        Assert.Equal(3 * One, Vector3d.Distance(new Vector3d(1, 2, 2), default));
    }

    [Fact]
    public void The_arc_sine_equals_the_float_formula_for_every_input()
    {
        for (var sine = -One + 1; sine < One; sine++)
        {
            var degrees = MathF.Asin(ToFloat(sine)) * 180 / 3.1415927f;
            int low = (int)MathF.Floor(degrees), high = (int)MathF.Ceiling(degrees);
            var expected = Math.Abs(CustomMath.GetSin(low) - sine) < Math.Abs(CustomMath.GetSin(high) - sine) ? low : high;
            if (Trig.ASin(sine) != expected * 1143) Assert.Fail($"ASin({sine}) is {Trig.ASin(sine) / 1143} degrees, not {expected}");
        }
        Assert.Equal((-HalfPi, HalfPi), (Trig.ASin(-One), Trig.ASin(One)));
    }

    [Fact]
    public void The_float_angle_is_good_to_a_ten_thousandth_of_a_degree()
    {
        foreach (var (x, y) in new[] { (0, 5), (3, 4), (4, 3), (5, 0), (12, -5), (-7, -24), (0, -5) })
            Assert.Equal(Math.Abs(Math.Atan2(x, y)) * 180 / Math.PI, Vector2d.up.Angle(new Vector2d(x, y)), 0.0001);
        Assert.Equal(0, Vector2d.up.Angle(Vector2d.zero));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(30, 29)]
    [InlineData(90, 89)]
    [InlineData(120, 121)]
    [InlineData(-150, 151)]
    [InlineData(180, 360)]
    public void The_whole_angle_is_off_by_one_degree(int heading, int expected) =>
        Assert.Equal(expected, CAlgoFP.angle(Vector2d.zero, Vector2d.FromHeading(heading) * 10, 0, One));

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(15.5f, 3, true)]
    [InlineData(15.5f, 3.01f, false)]
    [InlineData(43, 0, false)]
    [InlineData(-0.01f, 1, false)]
    public void A_large_triangle_holds_its_edges_and_nothing_beyond(float x, float y, bool holds)
    {
        Vector2d a = Vector2d.zero, b = new(31, 0), c = new(0, 6), point = new(x, y);
        Assert.Equal((holds, holds), (CAlgoFP.isContain(a, b, c, point), CAlgoFP.isContain(a, c, b, point)));
        Assert.True(CAlgoFP.isContain(a, b, b * 2, point));
    }

    [Theory]
    [InlineData(0, 1, 0, "eFront")]
    [InlineData(1, 0, 90, "eRight")]
    [InlineData(0, -1, 180, "eBack")]
    [InlineData(-1, 0, 270, "eLeft")]
    public void The_joystick_angle_chooses_the_walk(float x, float z, float angle, string walk)
    {
        Assert.Equal(angle, CAlgo.angle(new Vector3(x, 0, z), Vector2.UnitY));
        Assert.Equal(walk, new CmdFspLogicMove(new Vector3(x, 0, z), angle).m_moveDir.ToString());
    }
}
