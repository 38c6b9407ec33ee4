using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The commands of the sample game's town. Costs, seconds and yields are in the table "city_rules". In "city_building" each building has
/// its level "lv", the time "since" its store was emptied, and during an upgrade the times "start" and "finish", all in Unix milliseconds.
/// "city_area" says which areas are cleared, and where the find has been taken.
/// </summary>
static class Town
{
    const int Unknown = 301, TooPoor = 302, WorkerIsBusy = 303, HighestLevel = 304, TooEarly = 305, NoYield = 306, UnderFog = 307;

    public static void AddTo(Commands commands)
    {
        commands.Add("building_upgrade", WithRow("city_building", Upgrade));
        commands.Add("building_finish", WithRow("city_building", Finish));
        commands.Add("building_collect", WithRow("city_building", Collect));
        commands.Add("area_clear", WithRow("city_area", Clear));
        commands.Add("area_find", WithRow("city_area", Find));
    }

    static Answer Upgrade(Player player, string id, Node building)
    {
        if (player["city_building"].AsTable().Values.Any(IsRising)) return Answer.Error(WorkerIsBusy, "another upgrade is under way");
        var upgrades = player["city_rules"]["buildings"][id].AsArray();
        if (building.Int("lv") > upgrades.Count) return Answer.Error(HighestLevel, $"{id} is at its highest level");
        var rule = upgrades[building.Int("lv") - 1];
        if (Stocks.Pay(player, rule["cost"]) is { } missing) return Answer.Error(TooPoor, missing);
        building["start"] = player.Now;
        building["finish"] = player.Now + 1000L * rule.Int("seconds");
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
        if (player["city_rules"].Text("drill") != id) return Answer.Tables("city_building");
        Team.Train(player);
        return Answer.Tables("city_building", "team");
    }

    /// <summary>A repeated request succeeds, and brings no more than has come in since.</summary>
    static Answer Collect(Player player, string id, Node building)
    {
        var rule = player["city_rules"]["yields"][id];
        if (!rule.IsTable()) return Answer.Error(NoYield, $"{id} yields nothing");
        var amount = Stored(player, rule, building);
        if (amount > 0)
        {
            Stocks.Give(player, rule.Text("resource"), amount);
            building["since"] = player.Now;
        }
        return Answer.Tables("city_building", "player_info");
    }

    /// <summary>Scripts compute the same. A store that was never emptied is full, and so is one that fills in no time.</summary>
    static int Stored(Player player, Node rule, Node building)
    {
        var full = rule["full"].AsArray()[building.Int("lv") - 1].AsInt();
        var whole = 1000L * rule.Int("seconds");
        if (whole == 0 || !building["since"].IsAny()) return full;
        return (int)(full * Math.Clamp(player.Now - building["since"].AsLong(), 0, whole) / whole);
    }

    /// <summary>A repeated request succeeds and costs nothing.</summary>
    static Answer Clear(Player player, string id, Node area)
    {
        if (!area["cleared"].AsBool() && Stocks.Pay(player, player["city_rules"]["areas"][id]["cost"]) is { } missing)
            return Answer.Error(TooPoor, missing);
        area["cleared"] = true;
        return Answer.Tables("city_area", "player_info");
    }

    /// <summary>A repeated request succeeds and gives nothing.</summary>
    static Answer Find(Player player, string id, Node area)
    {
        if (!area["cleared"].AsBool()) return Answer.Error(UnderFog, $"area {id} lies under fog");
        if (!area["found"].IsAny()) Stocks.Give(player, player["city_rules"]["areas"][id]["find"]);
        area["found"] = true;
        return Answer.Tables("city_area", "player_info");
    }

    static bool IsRising(Node building) => building["finish"].IsAny();

    static Func<Player, Node, Answer> WithRow(string table, Func<Player, string, Node, Answer> command) => (player, param) =>
        param.Text("id") is var id && player[table][id].IsTable()
            ? command(player, id, player[table][id])
            : Answer.Error(Unknown, $"{table} has no row '{id}'");
}
