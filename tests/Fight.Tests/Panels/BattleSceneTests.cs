using DevServer.Game;
using Engine;
using Testing;
using TinyJSON;
using Xunit;

namespace Fight.Tests.Panels;

public sealed class BattleSceneTests : Headless
{
    [Fact]
    public void The_scene_wins_gives_up_and_loses_and_the_server_hears_each_outcome_once()
    {
        var server = StartSampleServer("battle");
        var told = PlaySample("battle");

        Assert.Equal(["The battle was won", "The battle was left", "The battle was lost"],
            told.Where(line => line.StartsWith("The battle was", StringComparison.Ordinal)));
        Assert.Equal(3, server.Game.Received.SelectMany(request => request.request_list).Count(request => request.cmd == "battle_end"));
    }

    [Fact]
    public void The_server_pays_once_and_only_for_the_newest_battle_that_was_won()
    {
        var commands = new Commands([], _ => { });
        var player = new Player(1, new TableFiles([Path.Combine(Folders.Content, "server", "tables")]));
        (string Command, int Value, string Outcome, bool Succeeds, int Gold)[] steps =
        [
            ("battle_end", 0, "won", false, 250), ("battle_start", 404, "", false, 250),
            ("battle_start", 1, "", true, 250), ("battle_end", 1, "lost", true, 250), ("battle_end", 1, "won", true, 250),
            ("battle_start", 1, "", true, 250), ("battle_end", 1, "won", false, 250), ("battle_end", 2, "won", true, 400),
            ("battle_end", 2, "won", true, 400),
        ];
        foreach (var step in steps)
        {
            var answer = commands.Run(step.Command, player,
                new Dictionary<string, Node> { ["stage"] = step.Value, ["number"] = step.Value, ["outcome"] = step.Outcome });
            Assert.Equal(step, step with { Succeeds = answer.Code == 0, Gold = player["player_info"].Int("gold") });
        }
    }
}
