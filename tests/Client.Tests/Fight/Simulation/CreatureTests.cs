using Samples;
using Xunit;
using ZorvGame;
using static ZorvGame.CreatureProp;

namespace Client.Tests.Fight.Simulation;

public sealed class CreatureTests : BattleTest
{
    [Theory]
    [InlineData(1000, 100, 1099)]
    [InlineData(500, 50, 524)]
    [InlineData(1000, 1000, 2000)]
    [InlineData(1000, -1000, 0)]
    public void A_bonus_is_cut_to_a_fixed_point_number_first(int value, int bonus, int read)
    {
        Start();
        Hero.SetPropNum(CREATURE_PROPID_RUNE_ATTACK, value);
        Hero.AddPropPercenet(CREATURE_PROPID_RUNE_ATTACK, bonus);
        Assert.Equal(read, Hero.GetPropNum(CREATURE_PROPID_RUNE_ATTACK));
    }

    [Theory]
    [InlineData("CREATURE_PROPID_HPCUR", int.MaxValue, 1000)]
    [InlineData("CREATURE_PROPID_HPCUR", -5000, 0)]
    [InlineData("CREATURE_PROPID_ENERGY", 5000, 1000)]
    [InlineData("CREATURE_PROPID_NUMERIC", 9, 5)]
    [InlineData("CREATURE_PROPID_NUMERIC", -9, 0)]
    [InlineData("CREATURE_PROPID_BULLETNUM", -9, -3)]
    public void Additions_are_clamped_by_base_values(string name, int amount, int result)
    {
        Start();
        var prop = Enum.Parse<CreatureProp>(name);
        Hero.AddPropPercenet(CREATURE_PROPID_HPMAXCUR, 500);
        Hero.AddPropNum(prop, amount);
        Assert.Equal(result, Hero.GetPropNum(prop));
    }

    [Fact]
    public void Derived_and_unknown_properties_are_refused()
    {
        Start();
        Expect("AddPropNum错误[CREATURE_PROPID_HP_LOSE]");
        Expect("SetLogicProp错误[CREATURE_PROPID_HPCUR]");
        Expect("SetPropNum  proptype = 77越界");
        Expect("proptype = -1");
        Hero.AddPropNum(CREATURE_PROPID_HP_LOSE, 5);
        Hero.SetLogicProp(CREATURE_PROPID_HPCUR, 5);
        Hero.SetPropNum((CreatureProp)77, 5);
        Assert.Equal((0, 1000, 0), (Hero.GetPropNum(CREATURE_PROPID_HP_LOSE), Hero.GetHP(), Hero.GetPropNum((CreatureProp)(-1))));
    }

    [Fact]
    public void A_hero_adds_up_level_stars_inputs_and_quality_in_this_order()
    {
        AddRows(("CsvPlayerQualityCfg",
            "Id,StarCount,HPAdditional,AtkAdditional,DefAdditional,AcceleRate,SuddenlyRateAdditional,DamageRateAdditional,"
            + "DamageRateReduction\n"
            + "3005,2,1|7,0,0,500,0,0,30"));
        var hero = new StartHeroPara(3, 2, 1, 1, [1, 1, 1, 0, 1], FixedMath.Half, 10 * FixedMath.One, EnumValueType.Value)
        {
            PropInput = [new PropInput { prop = (int)CREATURE_PROPID_HPMAXCUR, base_value = 50, ratio_value = 5000 }],
        };
        Start(new StartGamePara(EmptyField, [hero]));
        Assert.Equal(((1200 + 100) * 3 / 2 + 50 + 7, 1003, 10), (Hero.GetMaxHP(), Hero.GetHP(), Hero.GetEnergy()));
        Assert.Equal([130, 30, 1000],
            new[] { CREATURE_PROPID_RUNE_ATTACK, CREATURE_PROPID_DAMAGE_REDUCTION, CREATURE_PROPID_ACCELERATE }.Select(Hero.GetPropNum));
        Assert.Equal((0L, 1003, 2007), Battle.Panels.Health);
    }

    [Theory]
    [InlineData("1 2 3", 2)]
    [InlineData("1 3", 3)]
    [InlineData("3 1", 3)]
    [InlineData("1", 1)]
    public void Monsters_go_for_the_highest_taunt_but_spare_the_controlled_hero(string team, int heroId)
    {
        Start(EmptyField, [.. team.Split(' ').Select(int.Parse)]);
        Assert.Equal(heroId, CPlayerMgr.GetMaxTauntPlayer()!.GetHeroID());
    }

    [Theory]
    [InlineData("Select_Creature", true, "(70, 32) (1, 0) THINGCLASS_MONSTER")]
    [InlineData("Select_Dir", false, "(64, 32) (0, 1) THINGCLASS_NONE")]
    [InlineData("Select_Self", true, "(64, 32) (0, 1) THINGCLASS_ACTOR")]
    [InlineData("Select_Pos", true, null)]
    public void A_skill_is_aimed_by_its_click_type(string clickType, bool hasTarget, string? request)
    {
        AddRows(("CsvSkillCfg", $"Id,ClickType\n900,{clickType}"));
        Start();
        Hero.PlayerUseSkill(900, hasTarget ? Spawn(Dummy, 70, 32) : null);
        var sent = Logic.GetReplayFrames().Values.SelectMany(frame => frame.vkeys).OfType<FspPlayerSkill>();
        Assert.Equal(request, sent.Select(skill => $"{skill.m_targetPos} {skill.m_dirPos} {skill.m_targetType}").SingleOrDefault());
    }

    [Theory]
    [InlineData(150, 2, 1500)]
    [InlineData(20, 201, 3000)]
    [InlineData(150, 3, 1000)]
    [InlineData(20, 2, 1000)]
    public void A_field_battle_scales_its_monsters(int mapId, byte difficulty, int health)
    {
        AddRows(("CsvMapCfg", "m_MapId,m_CId\n150,20"), ("CsvGameShotCfg", "StageId,WaveId\n150,1"),
            ("CsvPassLevelCfg", "Index,Level1,Level2\n150,,1.5|1|1\n2,3|1|1"));
        var start = StartMessages.For(PlainBattle.Request(mapId, 1));
        start.startParam.gameParam.bAidifficult = difficulty;
        start.OnRecv();
        Assert.Equal(health, Spawn(Dummy, 40, 40).GetHP());
    }

    [Fact]
    public void A_boss_fills_his_panel_and_grows_stronger_only_while_his_ai_runs()
    {
        AddRows(
            ("CsvMonsterCfg",
                "ID,Type,lai,lCamp,lMaxHp,Attack,IsBoss,BossFightSec,BossFightAtk,lSkill\n900,1,900,2,1000,100,1,640,1000,2101"),
            ("CsvMonsterAICfg", "ID\n900"),
            ("CsvBossInfoCfg", "Index\n900"));
        Start();
        var boss = Map.CreateMonster(900, new Vector2d(100, 100), 0, waveId: 1)!;
        boss.OnDamage(250, null);
        Assert.Equal((true, (1L, 0.75f)), (Battle.Panels.ShowsBossHealth, Battle.Panels.BossHealth));

        CMonsterMgr.SetCurWaveId(0);
        Steps(20);
        Assert.False(CMonsterMgr.IsExistMonster());
        CMonsterMgr.SetCurWaveId(1);
        Steps(9);
        Assert.Equal((true, 100), (CMonsterMgr.IsExistMonster(), boss.GetPropNum(CREATURE_PROPID_RUNE_ATTACK)));
        Steps(20);
        Assert.Equal(200, boss.GetPropNum(CREATURE_PROPID_RUNE_ATTACK));
    }

    [Fact]
    public void Missing_rows_cost_a_monster_its_life_its_ai_or_its_patrol()
    {
        AddRows(("CsvMonsterCfg", "ID,lMaxHp,lai,PatrolId\n900,10,999\n901,10,,5\n902,10,,6"),
            ("CsvPointsCfg", "StageId,Id,Index,PointX,PointY\n20,6,1,10,11"));
        Start();
        Expect("Monster 999 is not made");
        Expect("Monster 900 gets no AI");
        Expect("怪物901配置了巡逻Id5");
        Assert.Null(Spawn(999, 40, 40));
        Assert.Null(Spawn(900, 40, 40).m_AiMonster);
        Assert.Equal((new Vector2d(40, 40), new Vector2d(20, 22)), (Spawn(901, 40, 40).m_curPos, Spawn(902, 40, 40).m_curPos));
    }

    [Fact]
    public void The_selected_monster_hides_its_lock_marker_until_the_next_battle()
    {
        Start(CartField);
        List<string> heard = [];
        Battle.Views.Listener = (view, cmd) =>
        {
            if (cmd is CmdFspUIHead { type: HeadCommand.LockMarker } head) heard.Add($"{view.Creature!.objId} {head.bShow}");
        };
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.PlayerAIReScan, uid => heard.Add($"rescan {(long)uid!}"));
        CMonsterMgr.SetSelectMonster(2);
        CMonsterMgr.SetSelectMonster(3);
        Start(CartField);
        Assert.Equal(["2 False", "rescan 2", "2 True", "3 False", "rescan 3", "2 True", "3 True"], heard);
    }
}
