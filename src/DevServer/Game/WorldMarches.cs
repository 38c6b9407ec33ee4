using System.Numerics;
using Packer.Maps;
using TinyJSON;

namespace DevServer.Game;

/// <summary>The commands of the sample game's world map. Points are [x, y] in cells, and times are the server's, in milliseconds.</summary>
sealed class WorldMarches(LandFile map)
{
    const int NoSuchCamp = 401, AlreadyMarching = 402, NoMarch = 403, NotThereYet = 404, CampIsGone = 405, NotBesieged = 406;

    /// <summary>The id of the player's own march. Those of others have higher ones.</summary>
    const int OwnMarch = 1;

    /// <summary>The table "world_alliance" counts in blocks of so many cells. Its first alliance is the player's.</summary>
    const int CellsInBlock = 3;

    Land Land => map.Land;

    public void AddTo(Commands commands)
    {
        commands.Add("world_enter", (player, _) =>
        {
            DrawBorder(player);
            return Answer.Tables("world_fog", "world_alliance", "world_camp", "world_march");
        });
        commands.Add("march_start", Start);
        commands.Add("march_arrive", Arrive);
        commands.Add("camp_take", Take);
        commands.Add("raiders_return", Return);
    }

    Answer Start(Player player, Node param)
    {
        var id = param.Int("camp");
        if (CampsOf(player).Find(camp => camp.Int("id") == id) is not { } camp) return Answer.Error(NoSuchCamp, $"there is no camp {id}");
        if (IsGone(player, camp)) return Answer.Error(CampIsGone, $"the raiders haven't returned to camp {id} yet");
        if (MarchOf(player) != null) return Answer.Error(AlreadyMarching, "the army is marching already");

        SetMarch(player, new Dictionary<string, Node>
        {
            ["id"] = OwnMarch, ["side"] = "ours", ["camp"] = id, ["start"] = player.Now,
            ["finish"] = player.Now + 1000L * camp.Int("seconds"),
            ["points"] = new List<Node> { Point(Land.Towns[0]), Point(Land.Camps[id - 1]) },
        });
        return Answer.Tables("world_march");
    }

    /// <summary>
    /// Marks the route and the camp's province as explored. The client opens the card battle when this command has succeeded.
    /// </summary>
    Answer Arrive(Player player, Node param)
    {
        if (MarchOf(player) is not { } march) return Answer.Error(NoMarch, "no army is marching");
        if (player.Now < march["finish"].AsLong()) return Answer.Error(NotThereYet, "the army hasn't arrived yet");

        SetMarch(player, null);
        player["world_fog"]["provinces"].AddOnce(Land.ProvinceAt(Land.Camps[march.Int("camp") - 1]));
        var trails = player["world_fog"]["trails"].AsArray();
        if (!trails.Exists(trail => trail.IsSameAs(march["points"]))) trails.Add(march["points"]);
        player["world_camp"]["besieged"] = march["camp"];
        return Answer.Tables("world_march", "world_fog", "world_camp");
    }

    /// <summary>
    /// After a victory the camp is gone for some time, and its land is the player's meanwhile. A repeated request succeeds and changes
    /// nothing.
    /// </summary>
    Answer Take(Player player, Node param)
    {
        var table = player["world_camp"];
        var id = param.Int("camp");
        if (CampsOf(player).Find(camp => camp.Int("id") == id) is not { } camp) return Answer.Error(NoSuchCamp, $"there is no camp {id}");
        if (IsGone(player, camp)) return Answer.Tables("world_camp", "world_alliance");
        if (table.Int("besieged") != id) return Answer.Error(NotBesieged, $"the army doesn't stand before camp {id}");

        table["besieged"] = 0;
        camp["returns"] = player.Now + 1000L * player["world_rules"].Int("return_seconds");
        DrawBorder(player);
        return Answer.Tables("world_camp", "world_alliance");
    }

    /// <summary>
    /// The raiders return to each beaten camp whose time is up, and take the land around it back. The client asks for this when it is due.
    /// Until then it shows the camp as the player's, so that camp and border change together. A repeated request changes nothing.
    /// </summary>
    Answer Return(Player player, Node param)
    {
        foreach (var camp in CampsOf(player).Where(camp => !IsGone(player, camp))) camp.Remove("returns");
        DrawBorder(player);
        return Answer.Tables("world_camp", "world_alliance");
    }

    /// <summary>
    /// Gives the player the land around the camps that the raiders haven't taken back, and no other beside his own. Without an alliance
    /// there is no border.
    /// </summary>
    void DrawBorder(Player player)
    {
        var taken = CampsOf(player).Where(static camp => camp["returns"].IsAny());
        var alliances = player.Renew("world_alliance")["alliances"];
        if (alliances.Count > 0) alliances[0]["buildings"].AsArray().AddRange(taken.Select(camp => LandAround(player, camp.Int("id"))));
    }

    Node LandAround(Player player, int camp)
    {
        var place = Land.Camps[camp - 1] / CellsInBlock;
        return new List<Node> { (int)place.X, (int)place.Y, player["world_rules"].Int("land") };
    }

    static bool IsGone(Player player, Node camp) => camp["returns"].IsAny() && player.Now < camp["returns"].AsLong();

    /// <summary>Gives the player this march, or none, beside those of others as the file has them now.</summary>
    static void SetMarch(Player player, Node? march)
    {
        var marches = player.Renew("world_march")["marches"].AsArray();
        if (march != null) marches.Add(march);
    }

    static Node? MarchOf(Player player) => player["world_march"]["marches"].AsArray().Find(march => march.Int("id") == OwnMarch);

    static Node Point(Vector2 point) => new List<Node> { (int)point.X, (int)point.Y };

    /// <summary>
    /// Fills the table at first use, and has the marches take as long as the file says now. Armies march faster on long ways, so that no
    /// camp is minutes away.
    /// </summary>
    List<Node> CampsOf(Player player)
    {
        var camps = player["world_camp"]["camps"].AsArray();
        for (var i = camps.Count; i < Land.Camps.Count; i++) camps.Add(new Dictionary<string, Node> { ["id"] = i + 1 });

        var firstSeconds = player.FileOf("world_camp").Int("first_seconds");
        foreach (var camp in camps)
        {
            var place = Land.Camps[camp.Int("id") - 1];
            var farness = MathF.Sqrt(Vector2.Distance(place, Land.Towns[0]) / Vector2.Distance(Land.Camps[0], Land.Towns[0]));
            camp["seconds"] = (int)MathF.Round(firstSeconds * farness);
        }
        return camps;
    }
}
