using Client.App;
using Client.Script;
using Engine.Frames;
using Samples;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Simulation;

public sealed class StartTests : BattleTest
{
    [Fact]
    public void The_first_carry_is_steered_and_the_formation_turns_with_the_facing()
    {
        AddRows(("CsvMapCfg", "m_MapId,m_CId,m_createPos,m_createDir\n90,20,50;60,90"), ("CsvGameShotCfg", "StageId,WaveId\n90,1"));
        Start(90, 2, 1, 3);
        Assert.Equal(
            ["Second (52, 63) robot", "First (50, 60) steered", "Third (50, 57) robot"],
            CPlayerMgr.All().Select(hero => $"{hero.m_name} {hero.m_curPos} {(hero.IsMaster() && !hero.m_isRobot ? "steered" : "robot")}"));
        Assert.Equal((Hero.m_mtBase, true, 0.064), (Battle.Panels.SteeredHero, Battle.Panels.IsOpen, Clock.FixedDelta));
    }

    [Fact]
    public void A_hero_who_comes_dead_leads_nobody()
    {
        var request = PlainBattle.Request(EmptyField, 1, 2, 3);
        request.m_HeroPara![0].startHPPer = 0;
        Start(request);
        Assert.Equal("Second", Hero.m_name);
    }

    [Fact]
    public void A_hero_who_comes_barely_alive_has_one_health()
    {
        var request = PlainBattle.Request(EmptyField, 1);
        request.m_HeroPara![0].startHPPer = 6;
        Start(request);
        Assert.Equal(1, Hero.GetHP());
    }

    [Fact]
    public void A_start_ends_the_battle_before_it_even_while_that_is_loading()
    {
        Start(CartField);
        CViewBase[] oldViews = [Map.GetSceneMt()!, Hero.m_mtBase!, CMonsterMgr.Get(1)!.m_mtBase!];
        Battle.Views.LoadFrames = 5;
        Start(CartField);
        Battle.Views.LoadFrames = 0;
        Start();
        Frames(10);
        Assert.All(oldViews, view => Assert.True(view.m_Destory));
        Assert.Empty(CMonsterMgr.All());
    }

    [Fact]
    public void Scripts_hear_of_a_map_without_a_boss_and_of_the_teams_in_test_mode()
    {
        List<string> notices = [];
        MsgManager.SetMsgToLuaCbk((key, text) => notices.Add($"{key} {text}"));
        Logic.IsTestMode = true;
        Start(CartField, 1, 2);
        Assert.Equal(
            ["user:action_play_push_map_camera_anim 1", """user:action_open_test_mode_view {"left":[{"id":0,"pos":0},{"id":2,"pos":0}],"right":[]}"""],
            notices);
        Assert.True(Hero.Editor_NoCD);
    }

    [Fact]
    public void Timers_take_two_steps_a_frame_and_one_during_a_soft_pause()
    {
        Start();
        List<int> fired = [];
        CFrameTimeMgr.Instance.RegisterEvent(640, () => fired.Add(PlainBattle.Frame));
        CFrameTimeMgr.Instance.RegisterEvent(1280, () => fired.Add(PlainBattle.Frame));
        Steps(7);
        Logic.PauseOrResume(true, isForce: false);
        Steps(6);
        Assert.Equal([5, 7], fired);
        Assert.Equal((7, 1.0), (PlainBattle.Frame, Clock.Scale));
    }

    [Theory]
    [InlineData(77, 4100, "场景配置找不到！sceneId:77")]
    [InlineData(EmptyField, 4099, "walk grid of scene 20")]
    [InlineData(EmptyField, 3, "walk grid of scene 20")]
    public void A_faulty_start_logs_one_error_and_the_next_start_works(int mapId, int gridBytes, string error)
    {
        var grid = Battle.Views.StaticData!;
        Battle.Views.StaticData = grid[..gridBytes];
        Expect(error);
        Start(mapId);
        Steps(3);
        Battle.Views.StaticData = grid;
        Start();
        Steps(3);
        Assert.Equal((3, false), (Hero.m_curFrameIndex, Map.IsCanGo(new Vector2d(5, 5))));
    }

    [Theory]
    [InlineData("{", "not the expected JSON")]
    [InlineData("null", "is null")]
    [InlineData("""{ "atk_hero_list": [] }""", "def_hero_list")]
    [InlineData("""{ "atk_hero_list": null, "def_hero_list": [] }""", "not the expected JSON")]
    [InlineData("""{ "atk_hero_list": [null], "def_hero_list": [] }""", "is null")]
    [InlineData("""{ "atk_hero_list": [], "def_hero_list": [{ "id": 77, "battle_index": 1 }, { "id": 78 }] }""", "传入的英雄id不存在:77")]
    [InlineData("""{ "atk_hero_list": [{ "id": 1, "battle_index": 6 }], "def_hero_list": [] }""", "battle_index 6")]
    public void A_faulty_arena_request_logs_one_error_and_starts_nothing(string json, string error)
    {
        Expect(error);
        Assert.False(GameServerManager.StartArena(json));
        Assert.Null(CGlobalCommonMgr.startMsg);
    }

    [Fact]
    public void An_arena_request_seats_two_teams_of_robots_at_the_next_fixed_step()
    {
        UtilFGNotifyLua.tpsBattleType = EnumTPSBattleType.PVP;
        StartGamePara? announced = null;
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.StartArena, request => announced = (StartGamePara?)request);
        Assert.True(GameServerManager.StartArena("""
            { "seed": 5, "unknown": 1,
              "atk_hero_list": [{ "id": 1, "level": 2, "battle_index": 1, "camp": "3", "skill_lv": {}, "prop_list": [{ "prop": 8, "base_value": 5, "ratio_value": -10000 }] }],
              "def_hero_list": [{ "id": 1, "level": 1, "star": 1.0, "battle_index": 3, "skill_lv": [1, 1], "prop_list": {}, "force": "70" }] }
            """));
        Assert.Equal((99, 5, FGLoadingType.None), (announced!.m_sceneId, announced.seed, announced.LoadingType));
        PlayUntil(() => Logic.m_isRunning);

        CPlayer own = CPlayerMgr.Get(0)!, enemy = CPlayerMgr.Get(1)!;
        Assert.Equal((true, null, true), (Map.IsCardMap(), CPlayerMgr.GetMaster(), own.isEnemy(enemy)));
        Assert.Equal((5, 3, 1100, 70), (own.GetHP(), own.GetPropNum(CreatureProp.CREATURE_PROPID_CAMPID), enemy.GetHP(), enemy.m_Force));
        Assert.Equal((new Vector2d(1432158L, 2221801L), Vector2d.FromHeading(225)), (enemy.m_curPos, enemy.m_dirPos));
        Assert.Equal("0-1", ZVUtil.GetClientBattleVersionCode());

        var texts = FloatingTexts();
        enemy.OnDamage(30, own, critical: true);
        Assert.Equal(["PVP_ENEMY_ONCRIT -30"], texts);
    }
}
