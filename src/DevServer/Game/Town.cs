using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The commands of the sample game's town. Costs and seconds are in the table "city_rules". In "city_building" each building has its level
/// "lv", and during an upgrade the times "start" and "finish" in Unix milliseconds. "city_area" says which areas are cleared.
/// </summary>
static class Town
{
    const int Unknown = 301, TooPoor = 302, WorkerIsBusy = 303, HighestLevel = 304, TooEarly = 305;

    public static void AddTo(Commands commands)
    {
        commands.Add("building_upgrade", WithRow("city_building", Upgrade));
        commands.Add("building_finish", WithRow("city_building", Finish));
        commands.Add("area_clear", WithRow("city_area", Clear));
    }

    static Answer Upgrade(Player player, string id, Node building)
    {
        if (player["city_building"].AsTable().Values.Any(IsRising)) return Answer.Error(WorkerIsBusy, "another upgrade is under way");
        var upgrades = player["city_rules"]["buildings"][id].AsArray();
        if (building.Int("lv") > upgrades.Count) return Answer.Error(HighestLevel, $"{id} is at its highest level");
        var rule = upgrades[building.Int("lv") - 1];
        if (!Pay(player, rule["cost"])) return Answer.Error(TooPoor, "the stocks don't cover the upgrade");
        (building["start"], building["finish"]) = (player.Now, player.Now + 1000L * rule.Int("seconds"));
        return Answer.Tables("city_building", "player_info");
    }

    /// <summary>A repeated request succeeds and changes nothing, so that a client whose answer was lost can simply ask again.</summary>
    static Answer Finish(Player player, string id, Node building)
    {
        if (!IsRising(building)) return Answer.Tables("city_building");
        if (player.Now < building["finish"].AsLong()) return Answer.Error(TooEarly, $"the upgrade of {id} isn't over yet");
        building["lv"] = building.Int("lv") + 1;
        building.Remove("start");
        building.Remove("finish");
        return Answer.Tables("city_building");
    }

    /// <summary>A repeated request succeeds and costs nothing.</summary>
    static Answer Clear(Player player, string id, Node area)
    {
        if (!area["cleared"].AsBool() && !Pay(player, player["city_rules"]["areas"][id]["cost"]))
            return Answer.Error(TooPoor, "the stocks don't cover the clearing");
        area["cleared"] = true;
        return Answer.Tables("city_area", "player_info");
    }

    static bool IsRising(Node building) => building["finish"].IsAny();

    /// <summary>Takes all of the cost from the stocks, or nothing.</summary>
    static bool Pay(Player player, Node cost)
    {
        var stocks = player["player_info"];
        if (cost.AsTable().Any(part => stocks.Int(part.Key) < part.Value.AsInt())) return false;
        foreach (var (resource, amount) in cost.AsTable()) stocks[resource] = stocks.Int(resource) - amount.AsInt();
        return true;
    }

    static Func<Player, Node, Answer> WithRow(string table, Func<Player, string, Node, Answer> command) => (player, param) =>
        param.Text("id") is var id && player[table][id].IsTable()
            ? command(player, id, player[table][id])
            : Answer.Error(Unknown, $"{table} has no row '{id}'");
}
