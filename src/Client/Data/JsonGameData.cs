using System.Text.Json;
using System.Text.Json.Serialization;
using Client.Common.Files;
using Client.Common.Json;
using Client.Common.Timing;
using Client.Services;

namespace Client.Data;

/// <summary>
/// Game rules that scripts supply as JSON. Empty until loaded. A load replaces the tables one by one, so after a failure
/// the later ones keep their old content.
/// </summary>
static class JsonGameData
{
    static readonly JsonSerializerOptions s_options =
        new() { IncludeFields = true, NumberHandling = JsonNumberHandling.AllowReadingFromString };

    static Dictionary<int, GameMaxHero>? m_game_max_hero_dic;
    static List<int>? m_game_basic_quend_list;
    static Dictionary<int, SkillEffectQuend>? m_game_skill_effect_quend_dic;
    static Dictionary<int, CardSkillQuend>? m_game_card_skill_quend_dic;
    static BattleConstQuend? m_game_battle_const_quend;

    public static GameMaxHero? GetMaxHeroByID(int id) => m_game_max_hero_dic?.GetValueOrDefault(id);
    public static List<int>? GetBasicQuend() => m_game_basic_quend_list;
    public static SkillEffectQuend? GetSkillEffectQuendByID(int id) => m_game_skill_effect_quend_dic?.GetValueOrDefault(id);
    public static CardSkillQuend? GetCardSkillQuendByID(int id) => m_game_card_skill_quend_dic?.GetValueOrDefault(id);
    public static BattleConstQuend? GetBattleConstQuend() => m_game_battle_const_quend;

    public static void LoadGameJson(string json_path) => DotNetInit(new JSONObject(CFileUtil.LoadFile(json_path)));

    /// <summary>Loads from an object whose members are the tables.</summary>
    public static void DotNetInit(JSONObject json) => Load(name => json[name]?.ToString());

    /// <summary>Loads from an object whose members are strings that hold each table's JSON.</summary>
    public static void Init(JSONObject json) => Load(name => json[name]?.AsString);

    public static void Init(Dictionary<string, string> dict) => Load(dict.GetValueOrDefault);

    /// <summary>
    /// Loads on a worker thread. The callback runs on the main thread, and only on success and if no reload came in between.
    /// </summary>
    public static void LoadJsonStr(string str, Action? callback) => LoadLater(() => Init(new JSONObject(str)), callback);

    public static void LoadJsonStr(Dictionary<string, string> dict, Action? callback) => LoadLater(() => Init(dict), callback);

    static void LoadLater(Action load, Action? callback)
    {
        var done = ScriptCallbacks.UntilReload(callback);
        Loom.RunAsync(() =>
        {
            load();
            if (done != null) Loom.QueueOnMainThread(done);
        });
    }

    static void Load(Func<string, string?> textOf)
    {
        Read(out m_game_max_hero_dic, "game_max_hero");
        Read(out m_game_basic_quend_list, "game_basic_quend");
        Read(out m_game_skill_effect_quend_dic, "game_skill_effect_quend");
        Read(out m_game_card_skill_quend_dic, "game_card_skill_quend");
        Read(out m_game_battle_const_quend, "game_battle_const_quend");

        void Read<T>(out T? table, string name)
        {
            try
            {
                var text = textOf(name) ?? throw new InvalidDataException($"The table {name} is missing");
                table = JsonSerializer.Deserialize<T>(text, s_options);
            }
            catch (Exception e) when (e is JsonException or InvalidCastException)
            {
                throw new InvalidDataException($"The table {name} can't be read: {e.Message}", e);
            }
        }
    }
}
