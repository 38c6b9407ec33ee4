using Testing;
using Xunit;

namespace Client.Tests.Fight.Levels;

public sealed class LevelsSceneTests : Headless
{
    [Fact]
    public void All_three_battles_are_won_and_the_first_repeats_exactly() =>
        Assert.StartsWith("The battle, played again, has the same hash", PlaySample("levels")[^1]);
}
