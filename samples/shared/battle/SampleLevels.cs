using Engine;
using ZorvGame;

namespace Samples;

/// <summary>The requests for the sample game's three kinds of battle.</summary>
static class SampleLevels
{
    public const int Landing = 1, Camp = 2;
    const int CampStrength = 201, BattleLevel = 10;

    public static string CardBattleJson => File.ReadAllText(Path.Combine(Folders.Content, "fight", "card-battle.json"));

    public static StartGamePara Battle() => PlainBattle.Request(Landing, 1, 2, 3, 4, 5);

    public static StartGamePara Expedition()
    {
        var request = PlainBattle.Request(Camp, 1, 2, 3, 4, 5);
        request.IsExpedition = true;
        request.MonsterId = CampStrength;
        request.MonsterIdReal = CampStrength;
        request.BattleLv = BattleLevel;
        return request;
    }
}
