using System.Numerics;
using Client.City;
using Client.UI.Facade;
using DevServer.Game;
using Engine;
using Engine.Scenes;
using Packer.Town;
using Samples;
using Testing;
using TinyJSON;
using Xunit;

namespace Client.Tests.City;

public sealed class TownTests : Headless
{
    static string MapFile => Path.Combine(Folders.Content, "tools", "town.map.json");

    [Fact]
    public void The_town_is_played_and_is_whole_after_a_battle_and_a_reload() => PlaySample("city");

    [Fact]
    public void The_yard_plays_itself_through() => PlaySample("yard");

    [Fact]
    public void A_reload_takes_the_flat_city_away_and_it_can_be_loaded_again()
    {
        StartSampleServer("yard");
        Sample.Open("yard");
        PlayUntil(() => MainCityManager.IsLoaded);
        Scene.Find("show")!.Get<YardShow>()!.StopRoutines();
        MainCityManager.Show(pauseGame: false);
        var city = Scene.Find("mo_flat_city")!;
        ZVUINew.Reload();
        PlayUntil(() => city == null);
        PlayUntil(() => MainCityManager.IsLoaded);
    }

    [Fact]
    public void The_server_refuses_what_is_too_dear_too_early_or_one_too_many()
    {
        var commands = new Commands([], _ => { });
        var player = new Player(1, new TableFiles([Path.Combine(Folders.Content, "server", "tables")]));
        int Ask(string command, string id, long at = 0)
        {
            player.Now = at;
            return commands.Run(command, player, new Dictionary<string, Node> { ["id"] = id }).Code;
        }

        Assert.Equal([301, 302, 0, 0],
            [Ask("building_upgrade", "castle"), Ask("area_clear", "3"), Ask("area_clear", "1"), Ask("area_clear", "1")]);
        Assert.Equal([0, 303, 305],
            [Ask("building_upgrade", "hall"), Ask("building_upgrade", "sawmill"), Ask("building_finish", "hall", at: 4999)]);
        Assert.Equal([0, 0], [Ask("building_finish", "hall", at: 5000), Ask("building_finish", "hall", at: 5001)]);
        Assert.Equal((2, 750, 200),
            (player["city_building"]["hall"].Int("lv"), player["player_info"].Int("wood"), player["player_info"].Int("gold")));
        Assert.Equal([0, 0, 304, 302], [Ask("building_upgrade", "hall"), Ask("building_finish", "hall", at: 20000),
            Ask("building_upgrade", "hall"), Ask("building_upgrade", "barracks")]);
    }

    [Fact]
    public void A_level_of_the_barracks_gives_every_hero_one_even_if_the_client_asks_twice()
    {
        var commands = new Commands([], _ => { });
        var player = new Player(1, new TableFiles([Path.Combine(Folders.Content, "server", "tables")]));
        foreach (var command in (string[])["building_upgrade", "building_finish", "building_finish"])
        {
            Assert.Equal(0, commands.Run(command, player, new Dictionary<string, Node> { ["id"] = "barracks" }).Code);
            player.Now += 15_000;
        }
        Assert.All(player["team"]["heroes"].AsArray(), static hero => Assert.Equal(4, hero.Int("level")));
    }

    [Fact]
    public void An_old_player_gets_the_buildings_and_heroes_that_the_content_has_gained()
    {
        var player = new Player(1, new TableFiles([Path.Combine(Folders.Content, "server", "tables")]));
        player["city_building"] = new Parser().Load("""{ "hall": { "lv": 3 } }""")!;
        player["team"] = new Parser().Load("""{ "members": [4], "heroes": [{ "id": 4, "level": 9 }] }""")!;
        Assert.Equal((3, 2), (player["city_building"]["hall"].Int("lv"), player["city_building"]["market"].Int("lv")));
        var others = ServerTable("team")["heroes"].AsArray().Select(static hero => hero.Int("id")).Where(static id => id != 4);
        Assert.Equal([4, .. others], player["team"]["heroes"].AsArray().Select(hero => hero.Int("id")));
        Assert.Equal((1, 9), (player["team"]["members"].Count, player["team"]["heroes"].AsArray()[0].Int("level")));
    }

    [Fact]
    public void A_building_yields_by_time_and_level_and_each_find_is_given_once()
    {
        var commands = new Commands([], _ => { });
        var player = new Player(1, new TableFiles([Path.Combine(Folders.Content, "server", "tables")]));
        (int, int, int, int) Ask(string command, string id, long at)
        {
            player.Now = at;
            var code = commands.Run(command, player, new Dictionary<string, Node> { ["id"] = id }).Code;
            var owned = player["player_info"];
            return (code, owned.Int("wood"), owned.Int("stone"), owned.Int("gold"));
        }

        Assert.Equal((306, 1200, 640, 250), Ask("building_collect", "hall", 0));
        Assert.Equal((0, 1300, 640, 250), Ask("building_collect", "sawmill", 1_000_000));         // it was full from the start
        Assert.Equal((0, 1300, 640, 250), Ask("building_collect", "sawmill", 1_000_000));
        Assert.Equal((0, 1350, 640, 250), Ask("building_collect", "sawmill", 1_045_000));
        Ask("building_upgrade", "sawmill", 1_045_000);
        Ask("building_finish", "sawmill", 1_050_000);
        // 120 and 60 for the upgrade, and a full store of 180.
        Assert.Equal((0, 1410, 580, 250), Ask("building_collect", "sawmill", 9_000_000));

        Assert.Equal((307, 1410, 580, 250), Ask("area_find", "1", 0));
        Ask("area_clear", "1", 0);
        Assert.Equal((0, 1380, 580, 280), Ask("area_find", "1", 0));
        Assert.Equal((0, 1380, 580, 280), Ask("area_find", "1", 0));
    }

    [Theory]
    [InlineData("city_rules", """{ "yields": { "sawmill": { "resource": "wood", "seconds": 0, "full": [100] } } }""", "building_collect")]
    [InlineData("battle_prizes", """{ "1": 0 }""", "battle_start")]
    [InlineData("world_alliance", """{ "alliances": [] }""", "world_enter")]
    public void An_author_may_write_zeros(string table, string json, string command)
    {
        using var server = GameServer.Start(0, Path.Combine(Folders.Content, "server"));
        WriteContent($"{table}.json", json);
        var player = new Player(1, new TableFiles([OwnContent, Path.Combine(Folders.Content, "server", "tables")]));
        var answer = server.Commands.Run(command, player, new Parser().Load("""{ "id": "sawmill", "stage": 1 }""")!);
        Assert.Equal((0, ""), (answer.Code, answer.Message));
    }

    [Fact]
    public void Every_door_of_the_map_can_be_reached_and_the_server_knows_every_building_and_area()
    {
        var map = TownMapFile.Read(MapFile);
        var finder = new ZorvGame.CBHAStar(TownMap.Side, TownMap.Side);
        foreach (var (x, z) in TownMap.Cells) finder.SetIsWall(x, z, !map.CanWalk(x, z) || map.Areas[x, z] != 0);
        foreach (var (_, plot) in map.Buildings)
        {
            var door = new Client.City.Paths.GridCell(plot.X + plot.Width / 2, plot.Z - 1);
            var route = new List<Client.City.Paths.GridCell>();
            Assert.True(finder.FindPath(new(40, 36), door, route, int.MaxValue, false) && route[^1] == door, $"{door} can't be reached");
        }

        var rules = new TableFiles([Path.Combine(Folders.Content, "server", "tables")]).Parse("city_rules");
        Assert.Equal(map.Buildings.Select(building => building.Id).Order(), rules["buildings"].AsTable().Keys.Order());
        Assert.Equal(map.Areas.Cast<byte>().Where(id => id != 0).Distinct().Select(id => $"{id}").Order(),
            rules["areas"].AsTable().Keys.Order());
    }

    [Fact]
    public void Nobody_can_walk_where_the_surf_is_drawn()
    {
        const float surf = 0.46f;           // the share of water at which the ground's shader begins to draw it, when the waves are high
        var map = TownMapFile.Read(MapFile);
        var picture = GroundPicture.Make(map);
        foreach (var (x, z) in TownMap.Cells.Where(cell => map.CanWalk(cell.X, cell.Z) && !map.IsBuiltOn(cell.X, cell.Z)))
        {
            // The cell's middle lies where four of the picture's pixels meet.
            var fromMiddle = new Vector2(x + 0.5f, z + 0.5f) * TownMap.CellSize - TownMap.Middle;
            var place = fromMiddle / (2 * GroundPicture.Reach) + new Vector2(0.5f);
            int right = (int)MathF.Round(place.X * picture.Width), below = (int)MathF.Round((1 - place.Y) * picture.Height);
            var water = (picture[right, below].R + picture[right - 1, below].R + picture[right, below - 1].R
                + picture[right - 1, below - 1].R) / 4f;
            Assert.True(water < surf * 255, $"People can walk on the cell {x}, {z}, which lies in the surf");
        }
    }

    [Theory]
    [InlineData("TT", "T?", "has '?', which the legend lacks")]
    [InlineData("TT", "T", "needs 78 characters")]
    [InlineData("\"T\": \"tree\"", "\"T\": \"lava\"", "legend")]
    public void A_broken_map_names_its_mistake(string sound, string broken, string mistake)
    {
        WriteContent("town.map.json", File.ReadAllText(MapFile).Replace(sound, broken));
        var error = Assert.Throws<FormatException>(() => TownMapFile.Read(Path.Combine(OwnContent, "town.map.json")));
        Assert.Contains(mistake, error.Message);
    }
}
