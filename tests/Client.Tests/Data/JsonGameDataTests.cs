using Client.Common.Json;
using Client.Common.Timing;
using Client.Data;
using Client.Services;
using Engine;
using Testing;
using Xunit;

namespace Client.Tests.Data;

public sealed class JsonGameDataTests : Headless
{
    static JSONObject Tables(string effects) => new("""
        {"game_max_hero":{"7":{"a":{"a1":"5","a2":{},"a9":[[1,2],[3]],"new":1},"rpg":{"a":{"a40":-4},"initial_sequence":{"a":[1],"b":{"x":{"y":{}},"z":2}},"cooldown":null}}},
        "game_basic_quend":[1,2],"game_skill_effect_quend":EFFECTS,
        "game_card_skill_quend":{"3":{"combo":2,"u":[[1]],"p":{"t":1,"d":{"a1":[[5]],"a4":6}},"n":[{"e":[[7]]}]}},
        "game_battle_const_quend":{"a0":1,"a15":[[2,3]]}}
        """.Replace("EFFECTS", effects));

    [Fact]
    public void Records_take_what_the_server_writes()
    {
        var path = Path.Combine(Folders.Data, "rules.json");
        File.WriteAllText(path, Tables("""{"1":{"a":[4],"icon":{}}}""").ToString());
        JsonGameData.LoadGameJson(path);
        var hero = JsonGameData.GetMaxHeroByID(7)!;
        Assert.Equal((5, 0), (hero.a!.a1, hero.a.a3));
        Assert.Empty(hero.a.a2!);
        Assert.Null(hero.a.a6);
        Assert.Equal([[1, 2], [3]], hero.a.a9!);
        Assert.Equal(-4, hero.rpg!.a!.a40);
        Assert.Empty(hero.rpg.initial_sequence!.b!);
        Assert.Null(hero.rpg.cooldown);
        Assert.Equal([1, 2], JsonGameData.GetBasicQuend()!);
        Assert.Empty(JsonGameData.GetSkillEffectQuendByID(1)!.icon!);
        Assert.Equal(6, JsonGameData.GetCardSkillQuendByID(3)!.p!.d!.a4);
        Assert.Equal([[2, 3]], JsonGameData.GetBattleConstQuend()!.a15!);
        Assert.Null(JsonGameData.GetMaxHeroByID(8));
    }

    [Fact]
    public void A_load_beside_the_frames_calls_back_if_all_went_well()
    {
        Loom.Initialize();
        var texts = new Dictionary<string, string>();
        var tables = Tables("{}");
        foreach (var name in tables.keys) texts[name] = tables[name]!.ToString()!;
        var calls = 0;
        JsonGameData.LoadJsonStr(texts, () => calls++);
        Assert.True(SpinWait.SpinUntil(() => { Frame(); return calls == 1; }, TimeSpan.FromSeconds(10)));

        JsonGameData.LoadJsonStr(texts, () => calls++);
        ScriptCallbacks.Release();               // as a reload does
        Loom.WaitForJobs();

        texts["game_skill_effect_quend"] = """{"1":{"icon":5}}""";
        Expect("The table game_skill_effect_quend can't be read: Unexpected token type Number");
        var failed = false;
        void Listen(LogLine line) => Volatile.Write(ref failed, true);
        Log.Written += Listen;
        JsonGameData.LoadJsonStr(new JSONObject(texts).ToString()!, () => calls++);
        Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref failed), TimeSpan.FromSeconds(10)));
        Log.Written -= Listen;
        Frames(2);
        Assert.Equal(1, calls);
    }
}
