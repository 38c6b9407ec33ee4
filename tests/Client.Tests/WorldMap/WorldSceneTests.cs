using DevServer.Game;
using Engine;
using Testing;
using TinyJSON;
using Xunit;

namespace Client.Tests.WorldMap;

public sealed class WorldSceneTests : Headless
{
    sealed class SetClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = DateTimeOffset.UnixEpoch.AddYears(50);

        public override DateTimeOffset GetUtcNow() => Now;
    }

    [Theory]
    [InlineData("fogs")]
    [InlineData("world")]
    public void The_scene_plays_itself_through(string scene) => PlaySample(scene);

    [Fact]
    public void The_server_refuses_a_second_march_and_an_early_arrival()
    {
        var (clock, folder) = (new SetClock(), Path.Combine(Folders.Content, "server"));
        using var server = GameServer.Start(0, folder, clock);
        var player = new Player(1, new TableFiles([Path.Combine(folder, "tables")]));
        int Run(string command, int camp = 1) => server.Commands.Run(command, player, new Dictionary<string, Node> { ["camp"] = camp }).Code;

        Assert.Equal([403, 401, 0, 402], [Run("march_arrive"), Run("march_start", 999), Run("march_start"), Run("march_start", 2)]);
        clock.Now += TimeSpan.FromSeconds(4.99);
        Assert.Equal(404, Run("march_arrive"));
        clock.Now += TimeSpan.FromSeconds(0.01);
        Assert.Equal([0, 403], [Run("march_arrive"), Run("march_arrive")]);
        Assert.Contains(player["world_fog"]["provinces"].AsArray(), province => province.AsInt() == 2);
    }
}
