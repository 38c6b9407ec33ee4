using Engine;
using ZorvGame;

namespace Samples;

/// <summary>The requests for the sample game's three kinds of battle.</summary>
static class SampleLevels
{
    public const int Landing = 1, Camp = 2;
    const int CampStrength = 201, BattleLevel = 10;

    /// <summary>The level of the heroes with whom a new player sets out.</summary>
    const int HeroLevel = 3;

    public static string CardBattleJson => File.ReadAllText(Path.Combine(Folders.Content, "fight", "card-battle.json"));

    public static StartGamePara Battle(int mapId = Landing) =>
        new(mapId, [.. Enumerable.Range(1, 5).Select(static id => PlainBattle.Hero(id, HeroLevel))]) { seed = 1 };

    public static StartGamePara Expedition()
    {
        var request = Battle(Camp);
        request.IsExpedition = true;
        request.MonsterId = CampStrength;
        request.MonsterIdReal = CampStrength;
        request.BattleLv = BattleLevel;
        return request;
    }
}
