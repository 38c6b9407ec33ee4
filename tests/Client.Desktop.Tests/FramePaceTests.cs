/*
 * Checks how FramePace spaces pictures, with simulated times instead of a real screen. Suit comes
 * first with the two rates; then each frame waits until Earliest and reports its time to Show,
 * whose result is when the next may begin.
 */
using Engine.Desktop;
using Xunit;

namespace Client.Desktop.Tests;

public sealed class FramePaceTests
{
    [Theory]
    [InlineData(50, 60, 1)]
    [InlineData(59.94, 60, 1)]
    [InlineData(75, 60, 1)]
    [InlineData(100, 60, 1)]
    [InlineData(120, 60, 2)]
    [InlineData(144, 60, 2)]
    [InlineData(165, 60, 2)]
    [InlineData(59, 30, 2)]
    [InlineData(144, 30, 4)]
    [InlineData(60, 20, 3)]
    public void Each_picture_stays_for_the_same_number_of_refreshes(double screenRate, int frameRate, int refreshes)
    {
        var pace = new FramePace();
        pace.Suit(screenRate, frameRate);
        var random = new Random(1);
        double time = 0, last = 0;          // the last one in refreshes
        for (var i = 0; i < 600; i++)
        {
            // Work takes 10 to 90 % of the picture's time. At 144 Hz and 2 refreshes that is 0.2
            // to 1.8 refreshes, so without Earliest some pictures would come one refresh early.
            time += (0.1 + 0.8 * random.NextDouble()) * refreshes / screenRate;
            var shown = Math.Ceiling(Math.Max(time, pace.Earliest) * screenRate);
            time = shown / screenRate;
            Assert.Equal(refreshes, shown - last);
            last = shown;
            time = Math.Max(time, pace.Show(time));
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_screen_that_makes_nobody_wait_gets_pictures_as_evenly_and_none_in_a_hurry_after_a_long_frame(double screenRate)
    {
        var pace = new FramePace();
        pace.Suit(screenRate, 60);
        var time = 10.0;
        for (var i = 0; i < 100; i++)
        {
            var start = time;
            // Every tenth frame takes 100 ms, the others 2 to 14 ms, which is less than 1/60 s.
            // The short ones must last 1/60 s even right after a long one, without catching up.
            time += i % 10 == 0 ? 0.1 : 0.002 + i % 7 * 0.002;
            time = pace.Show(Math.Max(time, pace.Earliest));
            if (i % 10 != 0) Assert.Equal(1 / 60.0, time - start, 0.0001);
        }
    }
}
