using Samples;
using Xunit;

namespace Game.Tests;

public sealed class MonkeyTests : GameTest
{
    const int Bursts = 2, ActionsInBurst = 500;

    /// <summary>The variable MONKEY_SEED tries other ways.</summary>
    static readonly int s_seed = int.TryParse(Environment.GetEnvironmentVariable("MONKEY_SEED"), out var seed) ? seed : 1;

    [Theory]
    [InlineData("Town Heroes Mail Settings Story")]
    [InlineData("MiniGame Battle")]
    [InlineData("World March Cards Expedition")]
    public void Random_input_breaks_nothing_and_the_town_can_be_reached(string places)
    {
        StartSampleServer();
        Walk(Road.Start());
        var monkey = new Monkey(s_seed);
        foreach (var place in places.Split(' ').Select(Enum.Parse<Place>))
        {
            // The monkey soon finds the way out of a place, so it is led there more than once.
            for (var burst = 0; burst < Bursts; burst++)
            {
                Console.WriteLine($"The monkey is in {place}, with MONKEY_SEED={s_seed}");
                WalkAll(Road.Go(place), monkey.Play(ActionsInBurst), Road.Home());
                if (places.StartsWith(nameof(Place.World), StringComparison.Ordinal)) Walk(WorldSteps.EndAnyMarch());
            }
        }
    }
}
