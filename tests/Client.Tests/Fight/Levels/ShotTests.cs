using System.Numerics;
using Engine.Objects;
using Samples;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Levels;

public sealed class ShotTests : LevelTest
{
    [Theory]
    [InlineData("1,0", 6)]
    [InlineData("1,42", 6)]
    [InlineData("1,1,640", 13)]
    [InlineData("1,9,640", 17)]
    [InlineData("1,3,640,1", 13)]
    [InlineData("1,3,0", 6)]
    [InlineData("1,4,640", 12)]
    [InlineData("1,4,0", -1)]
    [InlineData("1,2,,1", -1)]
    [InlineData("1,8,,1", -1)]
    [InlineData("1,100", -1)]
    [InlineData("2,1,640 1,0", 19)]
    [InlineData("1,0,,2;3", 22)]
    [InlineData("1,0,,4", 6)]
    [InlineData("1,0,,,2", 6)]
    public void A_level_ends_when_its_events_and_conditions_allow(string shots, int steps)
    {
        WriteLevel(shots, "1,1,1 2,1,2 3,1,3 4,1,4", "1,11,1 2,1,2,0,1000 3,1,2 4,1,0");
        Start(OwnLevel);
        Hero.SetActionTime(300);
        Map.BeginShot();
        if (steps >= 0) Assert.Equal(steps, StepUntil(() => Map.IsLevelOver));
        Steps(60);
        Assert.Equal(steps >= 0 ? [true] : [], Endings);
    }

    [Theory]
    [InlineData("1,0,,7", "1,50,a", "EventId 7 is Not Exist")]
    [InlineData("1,0,,1", "1,1,9", "Stage 30 has no spawner 9")]
    [InlineData("1,0,,1", "1,1,x", "Event 1 of stage 30")]
    [InlineData("1,0,,1", "1,50", "Event 1 of stage 30")]
    [InlineData("1,0,,1", "1,4,9", "不存在对应的区域Id")]
    [InlineData("1,0,,1", "1,6,9", "远征关卡30找不到刷怪组9!")]
    [InlineData("1,0,,1", "1,1,1", "生成怪物错误 spawn type=9")]
    [InlineData("1,1,soon", "", "Shot 1 of stage 30")]
    public void A_faulty_row_logs_an_error_and_the_level_goes_on(string shots, string events, string error)
    {
        WriteLevel(shots, events, "1,11,1,,,,9");
        Expect(error);
        Start(OwnLevel);
        Map.BeginShot();
        Assert.Equal(6, StepUntil(() => Map.IsLevelOver));
    }

    [Fact]
    public void A_single_group_waits_for_its_monster_and_a_new_battle_drops_it()
    {
        WriteLevel("1,100,,1", "1,1,1", "1,1,3,640,0,1");
        Start(OwnLevel);
        Map.BeginShot();
        Assert.Equal(6, StepUntil(() => CMonsterMgr.All().Count > 0));
        Steps(20);
        Assert.Single(CMonsterMgr.All()).KillSelf();
        Steps();
        Assert.Equal((new Vector2d(64, 90), 1, 1), CMonsterMgr.Get(2) is { } next ? (next.m_curPos, next.ShotId, next.TeamId) : default);

        Start(OwnLevel);
        Steps(20);
        Assert.Empty(CMonsterMgr.All());
    }

    [Fact]
    public void A_double_boss_level_ends_with_the_second_and_only_once_if_the_hero_dies_with_him()
    {
        Start(32, 1);
        Map.BeginShot();
        Steps(3);
        CMonsterMgr.GetMonster(Boss)!.KillSelf();
        Assert.False(Map.IsLevelOver);

        Hero.SetHp(1);
        Hero.SetPos(CMonsterMgr.GetMonster(12)!.m_curPos + Vector2d.up);
        CMonsterMgr.GetMonster(26)!.KillSelf();
        Assert.True(Hero.IsDie());
        Steps(100);
        Assert.Equal([false], Endings);
    }

    [Theory]
    [InlineData(0, 20, 66.67, 125)]
    [InlineData(0, 10, 100, 100)]
    [InlineData(9, 0, 100, 100)]
    [InlineData(10, 5, 0, 777)]
    public void An_expedition_scales_damage_by_battle_levels(int forceLimit, int monsterLevel, double dealt, double taken)
    {
        var request = PlainBattle.Request(33, 1);
        request.IsExpedition = true;
        request.MonsterId = 301;
        request.BattleLv = 10;
        request.ForceLimit = forceLimit;
        Start(request);
        var monster = Assert.Single(CMonsterMgr.All());
        Assert.Equal((700, 20, new Vector2d(56, 60)), (monster.GetHP(), monster.m_BattleLV, monster.m_curPos));
        Assert.Equal(9, Map.CreateTimelineMonster(Biter, new Vector2d(60, 60), 0)!.GetHP());

        monster.m_BattleLV = monsterLevel;
        Hero.SetHp(777);
        Assert.Equal((dealt, taken), (Hit(Hero, monster), Hit(monster, Hero)));

        static double Hit(CCreature attacker, CCreature defender) =>
            FixedMath.ToFormattedDouble(ExpeditionInfo.ExtraResultFunction(FixedMath.Create(100), attacker, defender, null, 0, false));
    }

    [Fact]
    public void A_scene_event_switches_the_first_object_of_its_name()
    {
        SceneObject gate = new("gate"), twin = new("gate");
        new SceneObject("events").Add<SceneEventManager>().eventObjs = [gate, twin];
        Expect("场景事件绑定物体名字gate重复");
        Frame();
        SceneEventManager.Instance!.TriggerSceneEvent("gate", SceneEventManager.SwitchObject, "False");
        Assert.Equal((false, true), (gate.Active, twin.Active));
    }

    [Fact]
    public void Groups_and_their_monsters_are_found_and_removed_by_their_shot()
    {
        WriteLevel(spawners: "1,11,9,0,9000 2,12,9,0,9000");
        Start(OwnLevel);
        var spawner = SpawnMgr.Instance;
        var ended = new List<int>();
        spawner.SpawnGroupByPos(new(SpawnId: 1, ShotId: 5, OwnLevel, SerialEventId: 71), new Vector3(20, 0, 40), 90, ended.Add);
        spawner.SpawnGroup(new(SpawnId: 2, ShotId: 6, OwnLevel, SerialEventId: 72), ended.Add);
        StepUntil(() => CMonsterMgr.All().Count == 2);
        Assert.Equal(new Vector2d(40, 80), CMonsterMgr.GetMonster(Biter)!.m_curPos);
        bool[] Answers() =>
        [
            spawner.IsExistGroupById(1), spawner.IsExistGroupInShotAndCamp(5, 2), spawner.IsExistGroupByShotAndGroupAndCamp(5, 1, 2),
            CMonsterMgr.IsExistMonsterByUId(1), CMonsterMgr.IsExistMonsterByShotId(5), CMonsterMgr.IsExistMonsterByMonsterId(Biter),
        ];
        Assert.DoesNotContain(false, Answers());
        spawner.UnSpawnMonsterGroupByShot(5);
        spawner.UnSpawnMonsterGroupByShot(5);
        spawner.UnSpawnMonsterByShot(5);
        Steps();
        Assert.DoesNotContain(true, Answers());
        Assert.Equal([71], ended);
        Assert.Equal((true, false, true, false), (spawner.IsExistGroupByGamp(2), spawner.IsExistGroupByGamp(1),
            CMonsterMgr.IsExistMonsterByCamp(2), CMonsterMgr.IsExistMonsterByCamp(1)));
    }

    [Fact]
    public void The_callbacks_of_a_group_may_start_others()
    {
        WriteLevel(spawners: "1,11,1 2,12,1");
        Start(OwnLevel);
        List<int> ended = [];
        void Begin(int spawn, int serial, Action<CCreature?>? onSpawn = null) =>
            SpawnMgr.Instance.SpawnGroup(new(spawn, ShotId: serial % 2, OwnLevel, serial), serial == 1 ? Next : ended.Add, onSpawn);
        void Next(int serial)
        {
            ended.Add(serial);
            Begin(2, 2);
            Begin(2, 3);
        }
        Begin(1, 1, _ => Begin(2, 4));
        StepUntil(() => ended.Count == 4);
        Assert.Equal(4, CMonsterMgr.All().Count);
    }

    [Theory]
    [InlineData("1;2", 2, 2)]
    [InlineData(";2;0;", 1, 1)]
    [InlineData("", 1, 0)]
    public void Events_named_in_a_text_fire_and_each_reports_once(string ids, int reports, int monsters)
    {
        WriteLevel(events: "1,1,1 2,1,2", spawners: "1,1,1 2,1,1");
        Start(OwnLevel);
        List<int> serials = [];
        Assert.Equal(reports, GameEventMgr.Instance.TriggerGameEventsByEventStr(serial: 9, shotId: 1, ids, serials.Add));
        Steps(10);
        Assert.Equal(Enumerable.Repeat(9, reports), serials);
        Assert.Equal(monsters, CMonsterMgr.All().Count);
    }

    [Fact]
    public void A_skill_that_was_asked_for_just_before_the_end_is_dropped()
    {
        const int Reload = 1104;
        WriteLevel("1,1,640");
        Enter();
        var casts = 0;
        Map.SkillCast += (_, _) => casts++;
        void Ask() => Hero.SendSkill(Reload, Hero.m_curPos, Hero.m_dirPos, Hero);
        Ask();
        Steps(2);
        Assert.Equal(1, casts);
        StepUntil(() => Map.IsLevelOver);
        Ask();
        Steps(10);
        Assert.Equal(1, casts);
    }

    /// <summary>Shots 5 and 7 each last ten steps. The level jumps from shot 5 to 7, and is stopped there for a while.</summary>
    [Theory]
    [InlineData(5, true)]
    [InlineData(7, false)]
    public void A_stopped_level_goes_on_unless_its_current_shot_was_cleared(int cleared, bool ends)
    {
        WriteLevel("5,1,640 7,1,640");
        Enter();
        Assert.Equal((false, true), (Shots.PlayShot(6), Shots.PlayShot(7)));
        Assert.Equal((5, 7), (Shots.GetPreShotID(), Shots.GetShotIdByIndex()));
        Shots.Stop();
        Steps(30);
        Assert.False(Map.IsLevelOver);

        Shots.ClearShot(cleared);
        Shots.Play();
        Steps(30);
        Assert.Equal(ends, Map.IsLevelOver);
    }
}
