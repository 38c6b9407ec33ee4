/*
 * Sends the messages that Lua scripts send to the fight game and checks what comes out on the C#
 * side. Requests go through Send or Lua into the message bridge; resulting battle starts are
 * collected in _starts and notices back to the scripts in _notices. The last test goes the other
 * way and lets C# ask functions of a Lua table.
 */
using Client.App;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Core;

public sealed class BridgeTests : FightTest
{
    /// <summary>
    /// Fields shared by the heroes in these requests, kept as bare JSON members so that each test
    /// adds only what it is about.
    /// </summary>
    const string Basics = "\"m_level\": 1, \"m_star\": 0, \"m_skill_lv\": [1, 2]";

    readonly List<StartGamePara> _starts = [];
    readonly List<string> _notices = [];

    public BridgeTests()
    {
        // The game starts before the two listeners are attached, so the lists begin with what a
        // test itself sends.
        StartFightGame();
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.StartGame, request => _starts.Add((StartGamePara)request!));
        MsgManager.SetMsgToLuaCbk((key, text) => _notices.Add($"{key} {text}"));
    }

    [Fact]
    public void An_expedition_request_arrives_field_by_field()
    {
        // 2.0 is how a script may write a whole number, and the null hero must be skipped: four
        // list entries become three players.
        Send("SLGMainCity:action_expedition_battle", $$"""
            { "m_id": 2.0, "m_monster_id": 11, "m_battle_lv": 4, "m_force_limit": 9, "m_battle_type": 1, "seed": 7, "player_lock_hp": true, "blackMaskLoading": true,
              "hero_list": [{ "m_id": 2, "m_hero_func_type": 3, "hp": 5000, "energy": 2500, {{Basics}} }, null,
                { "m_id": 1, "hp": 3333, "m_pos": { "x": 1.5, "y": 2 }, "m_dir": 90, "prop_input": [{ "prop": 8, "base_value": 5 }], {{Basics}} },
                { "m_id": 3, "m_camp_id": 2, "m_battle_index": 4, "m_force": 6, {{Basics}} }] }
            """);
        var request = Assert.Single(_starts);
        Assert.Equal((true, 11, 11, 4, 9, FGLoadingType.BlackMask),
            (request.IsExpedition, request.MonsterId, request.MonsterIdReal, request.BattleLv, request.ForceLimit, request.LoadingType));
        // Closing the main city is the only notice, and it comes once.
        Assert.Equal(["""user:action_close_maincity {"is_pvp":false}"""], _notices);
        Assert.Equal(EnumTPSBattleType.WorldMap, UtilFGNotifyLua.tpsBattleType);

        var record = CGlobalCommonMgr.startMsg!.startParam;
        var team = record.players;
        Assert.Equal((2, 7, true), (record.gameParam.mapId, record.gameParam.randSeed, record.gameParam.bPlayerLockHP));
        // Health arrives in ten-thousandths and is stored in 65536ths, rounded down: 5000 becomes
        // 32768, and 3333 becomes 3333 * 65536 / 10000 = 21843. A hero without hp gets the full
        // 65536.
        Assert.Equal([(2, 32768, true), (0, 21843, false), (1, 65536L, true)],
            team.Select(hero => (hero.mIndex, hero.startHPPer, hero.bRobot)));
        // Energy uses the same scale: 2500 of 10000 is a quarter of 65536, so 16384.
        Assert.Equal((16384, EnumValueType.Percent), (team[0].startEnergy, team[0].startEnergyType));
        // Position, direction and extra properties belong to the second player, because the null
        // before it takes no place.
        Assert.Equal((new Vector2d(1.5f, 2f), 90, 5), (team[1].StartPos, team[1].startDir, team[1].propInput![0].base_value));
        Assert.Equal((2, 4, 6), (team[2].wCamp, team[2].battleIndex, team[2].force));
    }

    [Fact]
    public void A_faulty_request_fails_in_the_script_and_changes_nothing()
    {
        (string Action, string Text, string Error)[] requests =
        [
            ("expedition_battle", """{ "m_id": 1, "m_monster_id": 1, "m_battle_lv": 1, "m_battle_type": 2, "hero_list": {} }""", "m_force_limit"),
            ("attck_building", $$"""{ "m_id": 1, "m_battle_type": 2, "hero_list": [{ "m_id": 1, {{Basics}} }] }""", "m_hero_func_type"),
            ("attck_building", """{ "m_id": 1.5, "hero_list": [] }""", "whole number"),
            ("attck_Betabuilding", "{", "not JSON"),
            ("guide_order", "first", "whole number"),
        ];
        // Each message must name the missing field or the broken rule, so that a script's author
        // can find it. A hero's m_hero_func_type is required by attck_building, though the
        // expedition above does without it.
        foreach (var (action, text, error) in requests)
            Assert.Contains(error, Assert.ThrowsAny<Exception>(() => Send("SLGMainCity:action_" + action, text)).Message);
        // The next two requests don't throw into the script. They are reported instead, and each
        // report is announced before the request that causes it.
        Expect("[远征]开始参数之一缺少");
        Send("SLGMainCity:action_expedition_battle", """{ "m_id": 1 }""");
        Expect("The card battle can't start");
        Send("SLGMainCity:action_arena_battle", "{}");
        // Neither the thrown nor the reported failures may leave a start, a notice, a save point
        // or another battle type behind.
        Assert.Equal((0, 0, 0, EnumTPSBattleType.MainCity),
            (_starts.Count, _notices.Count, UtilFGNotifyLua.FgCheckPointId, UtilFGNotifyLua.tpsBattleType));
    }

    [Fact]
    public void Numbered_requests_start_their_stages_and_set_their_save_points()
    {
        foreach (var id in (int[])[101, 102, 104, 106, 103]) Send("SLGMainCity:action_attck_Betabuilding", $$"""{ "m_id": {{id}} }""");
        // Five requests give only four starts, for 5 to 8, which FightTest lists as maps. The last
        // id sent, 103, still ends up as the check point.
        Assert.Equal([5, 6, 7, 8], _starts.Select(request => request.m_sceneId));
        Assert.Equal(103, UtilFGNotifyLua.FgCheckPointId);

        // The same guide order moves the save point on from EnterSLG1 but leaves EnterSLG2 as it
        // is.
        foreach (var (before, after) in new[] { (GameArchiveNode.EnterSLG1, GameArchiveNode.SLG1_GuideEnd),
            (GameArchiveNode.EnterSLG2, GameArchiveNode.EnterSLG2) })
        {
            GameArchiveMgr.Instance.SetArchiveNode(before);
            Lua("ZVUtil.BroadcastMsgToCsharpWithParam('SLGMainCity:action_guide_order', { str = 1.0 })");
            Assert.Equal(after, GameArchiveMgr.Instance.CurGameArchiveNode);
        }
    }

    [Fact]
    public void Delayed_notices_come_in_time_before_the_first_battle()
    {
        Send("user:action_show_areafight", "12");
        Send("SLGMainCity:action_recruit_building", """{ "m_pos": 3, "m_building_id": 14, "m_id": 200 }""");
        // The pairs are seconds to wait and notices heard by then. The running times are 2.9, 3.1,
        // 5.9 and 6.1 seconds, so the first notice comes at about three seconds and the second at
        // about six.
        foreach (var (seconds, count) in ((double, int)[])[(2.9, 0), (0.2, 1), (2.8, 1), (0.2, 2)])
        {
            // At 0.02 seconds a frame, 2.9 seconds are 145 frames. Rounding keeps a product just
            // below 145 from losing a frame in the cast.
            Frames((int)Math.Round(seconds * 50), 0.02);
            Assert.Equal(count, _notices.Count);
        }
        Assert.Equal(["MainCity:OnRegionCheckpointFight 12", """MainCity:OnCopyRecruitFight {"m_id":200,"m_pos":3,"m_building_id":14}"""], _notices);
    }

    [Fact]
    public void Questions_have_an_answer_whatever_the_scripts_give()
    {
        (string Table, bool IsOver, float Speed)[] cases =
        [
            ("nil", false, 1), ("{}", false, 1), (Returning(""), false, 1), (Returning("0"), false, 0), (Returning("true"), true, 1),
            (Returning("'fast'"), false, 1), (Returning("'3'"), true, 3), (Returning("2.5"), true, 2.5f),
        ];
        foreach (var (table, isOver, speed) in cases)
        {
            // Init refuses to run twice, so the binding of the previous case has to go first.
            FGLua.OnLuaDestroy();
            Lua($"FGCSharpCallLua = {table} ZorvGame.FGLua.Init()");
            Assert.Equal((isOver, speed), (FGLua.CurShotsOver(), FGLua.GetAcceRealValue()));
        }
        // Asking for the speed must create no garbage.
        Assert.Equal(0, LeastAllocation(() => FGLua.GetAcceRealValue()));
        // The last case's binding is still in place, which makes this second Init throw.
        Assert.Throws<InvalidOperationException>(FGLua.Init);

        // Both functions return the same value. An empty text leaves a bare return, which gives no
        // value at all.
        static string Returning(string value) =>
            $"{{ CurShotsOver = function() return {value} end, GetAcceRealValue = function() return {value} end }}";
    }
}
