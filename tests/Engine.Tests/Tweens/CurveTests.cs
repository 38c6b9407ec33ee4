/*
 * Checks animation curves and the built-in easing functions by comparing values at chosen times
 * with numbers worked out by hand. The easing test leans on the order of the Ease values, where
 * the in, out and in-out forms of a family follow one another, so reordering that enum breaks it.
 */
using Engine.Tweens;
using Xunit;

namespace Engine.Tests.Tweens;

public class CurveTests
{
    /// <summary>
    /// The keys are out of order on purpose, as the curve must sort them by time. The last two
    /// numbers are the slopes on arrival and departure; an infinite one holds the value until the
    /// next key. At 1.5 the curve gives 0.5 - 3 / 8 = 0.125.
    /// </summary>
    static readonly AnimationCurve s_curve = new(
        new CurveKey(2, 0, 3, float.PositiveInfinity),
        new CurveKey(1, 1, 0, 0),
        new CurveKey(0, 0, 0, 2),
        new CurveKey(4, 5));

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 0)]
    [InlineData(0.5, 0.75)]         // half way, and an eighth of the slope at which it started
    [InlineData(1, 1)]
    [InlineData(1.5, 0.125)]
    [InlineData(3.9, 0)]            // a step
    [InlineData(4, 5)]
    [InlineData(9, 5)]
    public void Runs_smoothly_through_its_keys(float time, float value) => Assert.Equal(value, s_curve.Evaluate(time), 0.0001f);

    [Fact]
    public void Eases_go_from_start_to_end_in_their_order()
    {
        // Each family's "in" form at a quarter and at a half.
        (float, float)[] families =
        [
            (0.0761f, 0.2929f), (0.0625f, 0.25f), (0.0156f, 0.125f), (0.0039f, 0.0625f), (0.001f, 0.0313f), (0.0055f, 0.0313f),
            (0.0318f, 0.134f), (-0.0055f, -0.0156f), (-0.0641f, -0.0877f), (0.0273f, 0.2344f), (0.1875f, 0.25f),
        ];
        for (var i = 0; i < families.Length; i++)
        {
            // One more value stands before the last family, so its index is shifted by one.
            var into = Ease.InSine + 3 * i + (i == 10 ? 1 : 0);
            var (quarter, half) = families[i];
            Assert.Equal(quarter, Easing.Evaluate(into, 0.25f), 0.0001f);
            Assert.Equal(half, Easing.Evaluate(into, 0.5f), 0.0001f);
            // The out form is the in form turned around, and the in-out form runs each at half
            // size in half the time.
            Assert.Equal(1 - quarter, Easing.Evaluate(into + 1, 0.75f), 0.0001f);
            Assert.Equal(half / 2, Easing.Evaluate(into + 2, 0.25f), 0.0001f);
            Assert.Equal(1 - half / 2, Easing.Evaluate(into + 2, 0.75f), 0.0001f);
        }
        for (var ease = Ease.Default; ease <= Ease.InOutFlash; ease++)
            Assert.Equal((0, 1), (Easing.Evaluate(ease, 0), Easing.Evaluate(ease, 1)));
        Assert.Equal(0.75f, Easing.Evaluate(Ease.Default, 0.5f));
        // An unknown value must behave as the default does.
        Assert.Equal(0.75f, Easing.Evaluate((Ease)99, 0.5f));
    }
}
