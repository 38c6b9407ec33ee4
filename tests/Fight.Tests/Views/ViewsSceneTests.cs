using Testing;
using Xunit;

namespace Fight.Tests.Views;

public sealed class ViewsSceneTests : Headless
{
    [Fact]
    public void Watching_the_battle_changes_nothing_and_leaves_nothing()
    {
        var told = PlaySample("views");
        Assert.Equal(3, told.Count(line => line == "Victory!"));
        Assert.Contains(told, line => line.StartsWith("With plain views it has the same hash"));
    }

    [Fact]
    public void The_view_from_behind_the_leader_plays_as_well() => PlaySample("behind");
}
