using Client.Resources;
using Client.UI.Framework;
using DevServer.Game;
using Engine;
using Engine.Drawing;
using Engine.Scenes;
using Samples;
using Testing;
using TinyJSON;
using Xunit;

namespace Client.Tests.WorldMap;

public sealed class WorldSceneTests : Headless
{
    [Theory]
    [InlineData("fogs")]
    [InlineData("world")]
    public void The_scene_plays_itself_through(string scene) => PlaySample(scene);

    [Fact]
    public void The_map_opens_with_missing_and_broken_files()
    {
        StartSampleServer("world");
        Sample.Open("world");
        PlayUntil(() => ZVUIManager.GetViewTrans("TopBar") != null);
        File.Delete(AssetUpdateManager.GetAssetLoadFullPath("static_files", "mid_data_1.bytes"));
        File.Delete(AssetUpdateManager.GetAssetLoadFullPath("static_files", "fog_info_1.txt"));
        File.WriteAllText(AssetUpdateManager.GetAssetLoadFullPath("static_files", "village_pos_data_1.txt"), """[{ "id": 1, "x""");

        PlayUntil(() => ZVUIManager.GetViewTrans("World") != null);
        Scene.Find("show")!.Get<WorldShow>()!.StopRoutines();
        Frames(10);
        Assert.Null(Scene.Find("world_scene/world/cells")!.GetBelow<Renderer>());
        Assert.NotNull(Scene.Find("world_scene/world/sites")!.GetBelow<Renderer>());
    }

    [Fact]
    public void The_server_refuses_a_second_march_and_an_early_arrival_and_a_beaten_camp_is_gone_for_a_while()
    {
        var folder = Path.Combine(Folders.Content, "server");
        using var server = GameServer.Start(0, folder);
        var files = new TableFiles([Path.Combine(folder, "tables")]);
        var player = new Player(1, files);
        int Run(string command, int camp = 1) =>
            server.Commands.Run(command, player, new Dictionary<string, Node> { ["camp"] = camp }).Code;

        Assert.Equal([403, 401, 0, 402], [Run("march_arrive"), Run("march_start", 999), Run("march_start"), Run("march_start", 2)]);
        player.Now += 4999;
        Assert.Equal(404, Run("march_arrive"));
        player.Now += 1;
        Assert.Equal([0, 403], [Run("march_arrive"), Run("march_arrive")]);
        Assert.Contains(player["world_fog"]["provinces"].AsArray(), province => province.AsInt() == 2);

        int Lands() => player["world_alliance"]["alliances"][0]["buildings"].Count;
        var lands = Lands();
        Assert.Equal([406, 0, 0, 405, 0],
            [Run("camp_take", 2), Run("camp_take"), Run("camp_take"), Run("march_start"), Run("march_start", 2)]);
        player.Now += 600_000;
        Assert.Equal([0, 0, 406], [Run("march_arrive"), Run("march_start"), Run("camp_take")]);
        Assert.Equal(lands + 1, Lands());
        Assert.Equal([0, 0], [Run("raiders_return"), Run("raiders_return")]);
        Assert.Equal(lands, Lands());

        // The same way and the same land once more, after the game was closed.
        player.Now += 5000;
        Assert.Equal([0, 0], [Run("march_arrive"), Run("camp_take")]);
        CloseGame();
        player.Now += 600_000;
        Assert.Equal([0, 0, 0, 2], [Run("raiders_return"), Run("march_start"), Lands() - lands, Trails()]);
        player.Now += 5000;
        player["world_march"]["marches"][0]["finish"] = 1;              // others take other ways in a newer version
        Assert.Equal([0, 0, 1, 2], [Run("march_arrive"), Run("camp_take"), Lands() - lands, Trails()]);
        Assert.True(player["world_march"].IsSameAs(files.Parse("world_march")));

        // An older version could keep land twice, or after the raiders' return.
        var owned = player["world_alliance"]["alliances"][0]["buildings"].AsArray();
        owned.AddRange([owned[^1], new Parser().Load("[1, 2, 11]"u8.ToArray())!]);
        var camp = player["world_camp"]["camps"][0];
        camp["seconds"] = 99;                       // as an older file had it
        Assert.Equal([0, 1, 5], [Run("world_enter"), Lands() - lands, camp.Int("seconds")]);

        int Trails() => player["world_fog"]["trails"].Count;
        void CloseGame()
        {
            foreach (var table in (string[])["world_alliance", "world_camp", "world_fog", "world_march"])
                player[table] = new Parser().Load(new Printer().Bytes(player[table])!)!;
        }
    }
}
