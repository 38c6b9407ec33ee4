using Testing;
using Xunit;

namespace Client.Tests.Fight.Simulation;

public sealed class CreaturesSceneTests : Headless
{
    [Fact]
    public void The_route_is_the_same_with_and_without_a_pause() =>
        Assert.StartsWith("Both runs have the same hash", PlaySample("creatures")[^1]);
}
