using System.Text.Json;

namespace ZorvGame;

/// <summary>The result of a card battle. The field names are the keys of the JSON that scripts get, in their order.</summary>
sealed class RPGBattleResult
{
    public int battle_type;
    public List<RPGBattleCardJson> enemy = [];
    public List<RPGBattleCardJson> player = [];
    public int result;
    public int result_type;
    public RPGBattleStatis statistics = new();
    public int time;

    // The versions of the rules that produced this result.
    public int version_battle_numerical;
    public int version_buff_effect;
    public int version_client_code;
    public int version_rpg_battle_config;
    public int version_skill_animation_time;
    public int version_skill_show;

    public int wave;

    public string ToJson() => JsonSerializer.Serialize(this, ArenaJson.Options);
}
