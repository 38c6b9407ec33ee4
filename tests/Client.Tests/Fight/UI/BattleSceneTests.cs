/*
 * Plays the sample named battle against a sample server, then checks that it tells of a win, a
 * give-up and a loss in this order and that the server received three battle_end requests.
 */
using Testing;
using Xunit;

namespace Client.Tests.Fight.UI;

public sealed class BattleSceneTests : Headless
{
    [Fact]
    public void The_scene_wins_gives_up_and_loses_and_the_server_hears_each_outcome_once()
    {
        var server = StartSampleServer("battle");
        var told = PlaySample("battle");

        Assert.Equal(["The battle was won", "The battle was left", "The battle was lost"], told.Where(line => line.StartsWith("The battle was", StringComparison.Ordinal)));
        Assert.Equal(3, server.Game.Received.SelectMany(request => request.request_list).Count(request => request.cmd == "battle_end"));
    }
}
