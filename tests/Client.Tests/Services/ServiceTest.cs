using Client.App;
using Client.Common.Timing;
using Client.Services.Outside;
using Client.Tests.App;
using Engine.Frames;
using Launcher.Services;

namespace Client.Tests.Services;

/// <summary>The base of tests in which the stand-ins answer. The services' clock follows the one that the test moves.</summary>
public abstract class ServiceTest : BoxTest
{
    sealed class MovedClock(TimeSpan shift) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() =>
            new DateTimeOffset(2030, 1, 1, 0, 0, 0, TimeSpan.Zero) + shift + TimeSpan.FromSeconds(Clock.RealTime);
    }

    protected ServiceTest() => Offer();

    protected static void Offer(int daysLater = 0)
    {
        StandIns.Offer();
        OutsideServices.Clock = new MovedClock(TimeSpan.FromDays(daysLater));
    }

    /// <summary>For tests that don't start the whole client.</summary>
    protected static void UseStandIns(params string[] outcomes)
    {
        Const.IS_RELEASE = false;
        OutsideServices.Decide();
        ConfigUtil.Init();
        Loom.Initialize();
        Set(outcomes);
    }

    protected static void Set(params string[] outcomes)
    {
        foreach (var line in outcomes) Xunit.Assert.True(StandIns.Set(line), line);
    }

    /// <summary>Lets so many seconds pass, in frames that leave the workers time to answer.</summary>
    protected static void Pass(double seconds, double step = 0.05)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end; Loom.WaitForJobs()) Frame(step);
    }

    protected static string[] Given(string service) =>
        [.. StandIns.Calls.Where(call => call.StartsWith(service + ": ", StringComparison.Ordinal))
            .Select(call => call[(service.Length + 2)..])];
}
