using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// The commands around a battle. The player's table "battle" has the number of the newest battle, its stage, its prize,
/// the stages won and the cutscenes seen; "battle_prizes" has the gold for each stage. The battle itself runs in the
/// client, and the server trusts its outcome.
/// </summary>
static class Battles
{
    const int NoSuchStage = 111, NoSuchBattle = 112;

    public static void AddTo(Commands commands)
    {
        commands.Add("battle_start", Start);
        commands.Add("battle_end", End);
        commands.Add("cutscene_seen", NoteCutscene);
    }

    static Answer Start(Player player, Node param)
    {
        var prize = player["battle_prizes"][param.Text("stage")];
        if (!prize.IsAny()) return Answer.Error(NoSuchStage, $"there is no stage {param.Text("stage")} in battle_prizes");
        var battle = player["battle"];
        battle["number"] = battle.Int("number") + 1;
        battle["stage"] = param.Int("stage");
        battle["gold"] = prize.AsInt();
        battle["is_open"] = true;
        return Answer.Tables("battle");
    }

    static Answer NoteCutscene(Player player, Node param)
    {
        player["battle"]["seen"].AddOnce(param.Int("id"));
        return Answer.Tables("battle");
    }

    /// <summary>A repeated request succeeds but pays nothing, so that a client whose answer was lost can simply ask again.</summary>
    static Answer End(Player player, Node param)
    {
        var battle = player["battle"];
        if (param.Int("number") == 0 || param.Int("number") != battle.Int("number"))
            return Answer.Error(NoSuchBattle, $"battle {param.Int("number")} isn't the player's newest");
        if (battle["is_open"].AsBool() && param.Text("outcome") == "won")
        {
            Stocks.Give(player, "gold", battle.Int("gold"));
            battle["won"].AddOnce(battle.Int("stage"));
        }
        battle["is_open"] = false;
        return Answer.Tables("battle", "player_info");
    }
}
