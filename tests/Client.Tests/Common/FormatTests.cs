using Client.Common;
using Xunit;

namespace Client.Tests.Common;

public class FormatTests
{
    [Fact]
    public void Times_and_numbers_as_texts()
    {
        const long t = 1700000000;   // 14 November 2023, 22:13:20
        (string Expected, string Text)[] rows =
        [
            ("00:00:00", Util.SecToHMS(-5)), ("25:01:01", Util.SecToHMS(90061)), ("99:59:59", Util.SecToHMS(359999)),
            ("100:00", Util.SecToHM(360000)),
            ("00:59", Util.SecToDHMS(59)), ("01:02:05", Util.SecToDHMS(3725)), ("1d 05:05", Util.SecToDHMS(86705)),
            ("00:00", Util.SecToDHMS(-1)),
            ("0s", Util.SecToString(0)), ("1m1s", Util.SecToString(61)), ("1h2m5s", Util.SecToString(3725)),
            ("1d", Util.SecToString(86400)),
            ("11/14/2023 22:13:20", Util.SecToYMDHMS(t)), ("22:13", Util.SecTo24HM(t)), ("22:13:20", Util.SecTo24HMS(t)),
            ("22:13", Util.GetHourTime(t)),
            ("Nov 14,10:13 PM", Util.GetMonthDayTimeTelve(t)), ("11-14 22:13:20", Util.GetMonthDayTime(t)),
            ("2023.11.14 22:13:20", Util.GetYearMonthDayTime(t)),
            ("2023-11-14 10:13 PM", Util.GetFormatTime(t)), ("November 14,22:13 PM", Util.GetTimeString(t)),
            ("-5", Util.LongValueToString(-5, 1)), ("999", Util.LongValueToString(999, 2)), ("1.23k", Util.LongValueToString(1234, 2)),
            ("2k", Util.LongValueToString(2000, 2)),
            ("1.234k", Util.LongValueToString(1234, 0)), ("1000k", Util.LongValueToString(999_999, 1)),
            ("1.5m", Util.LongValueToString(1_500_000, 1)),
            ("7b", Util.LongValueToString(7_000_000_000, 1)), ("1t", Util.LongValueToString(999_999_999_999, 1)),
            ("999.99t", Util.LongValueToString(1_000_000_000_000_000, 1)),
            ("0", Util.LongValueToCommaString(0)), ("100", Util.LongValueToCommaString(100)),
            ("-1,000", Util.LongValueToCommaString(-1000)), ("1,234,567", Util.LongValueToCommaString(1234567)),
            ("[1][x]", Util.AddParamList([1, null, "x"])),
            ("12|ab", string.Join('|', Util.GetParamList("[12][ab]"))), ("12", string.Join('|', Util.GetParamList("[12]x"))),
            ("a", string.Join('|', Util.GetParamList("[a]"))), ("", string.Join('|', Util.GetParamList("["))),
            ("<0, 2, -2>", $"{Util.Round(new(0.5f, 1.5f, -2.5f))}"),
            ("900150983cd24fb0d6963f7d28e17f72", Util.GetMd5("abc"u8.ToArray())),
        ];
        Assert.Equal(rows.Select(row => row.Expected), rows.Select(row => row.Text));
    }

    [Fact]
    public void Random_numbers_reach_both_ends()
    {
        var drawn = Enumerable.Range(0, 1000).Select(_ => Util.RandomRange(3, 5)).ToHashSet();
        Assert.Equal([3, 4, 5], drawn.Order());
        Assert.Equal(int.MaxValue, Util.RandomRange(int.MaxValue, int.MaxValue));
    }
}
