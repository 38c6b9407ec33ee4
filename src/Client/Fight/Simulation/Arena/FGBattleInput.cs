using System.Text.Json;

namespace ZorvGame;

/// <summary>A script's request for a card battle. The field names are the keys of its JSON.</summary>
sealed class FGBattleInput
{
    /// <summary>The player's side.</summary>
    public required HeroInput[] atk_hero_list;
    public required HeroInput[] def_hero_list;
    public int seed;

    /// <summary>Null, with an error, if the text is not a request.</summary>
    public static FGBattleInput? Parse(string? json)
    {
        try
        {
            var input = JsonSerializer.Deserialize<FGBattleInput>(json ?? "", ArenaJson.Options);
            if (input != null && !input.atk_hero_list.Concat(input.def_hero_list).Any(static hero => hero is null)) return input;
            BattleLog.Error("The card battle can't start: its request or one of its heroes is null");
        }
        catch (JsonException e)
        {
            BattleLog.Error($"The card battle can't start: its request is not the expected JSON: {e.Message}");
        }
        return null;
    }
}
