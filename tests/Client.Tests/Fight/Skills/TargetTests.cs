using Xunit;
using ZorvGame;
using static ZorvGame.CreatureProp;
using static ZorvGame.eSelect_Targe;

namespace Client.Tests.Fight.Skills;

public sealed class TargetTests : SkillTest
{
    /// <summary>The hero stands at (69.9, 32), next to the border of his zone, and looks toward +y. The place is given from him.</summary>
    [Theory]
    [InlineData(5, 0, 0, 6, 0, true)]
    [InlineData(5, 0, 0, 6.02f, 0, false)]
    [InlineData(9.5f, 0, 0, 10.4f, 0, true)]
    [InlineData(5, 45, 0, 3, 3.2f, true)]
    [InlineData(5, 45, 0, -3.3f, 3, false)]
    [InlineData(5, 360, 0, 0, -6, true)]
    [InlineData(2, 180, 30, 2.9f, 30.9f, true)]
    [InlineData(2, 180, 30, 3.1f, 10, false)]
    [InlineData(2, 180, 30, 0, 31.1f, false)]
    [InlineData(2, 180, 30, 0, 43, false)]
    [InlineData(2, 180, 30, 0, -0.1f, false)]
    [InlineData(16, 180, 33, -16.9f, 33.9f, true)]
    [InlineData(16, 180, 33, -17.1f, 20, false)]
    public void An_area_reaches_one_unit_beyond_its_size(float radius, int angle, int length, float x, float y, bool isFound)
    {
        Begin();
        Hero.SetPos(new Vector2d(69.9f, 32f));
        Spawn(Dummy, 69.9f, 32).SetPos(Hero.m_curPos + new Vector2d(x, y));
        List<CCreature> found = [];
        Map.Scan(new TScanAeSkill(Hero, found, Hero.m_curPos, FixedMath.Create(radius)) { angle = angle, len = length });
        Assert.Equal(isFound, found.Count == 1);
    }

    [Fact]
    public void The_nearest_enemy_is_awake_visible_and_no_second_boss()
    {
        Begin();
        CMonster[] foes = [Place(64, 33), Awake(34), Awake(35), Awake(36), Awake(37, Boss), Awake(45), Awake(50, Boss)];
        Spawn(Dummy, 64, 33);
        foes[1].SetState(DState.State_InStealthMode, true);
        foes[2].SetState(DState.State_Unbreakable, true);
        foes[3].KillSelf();
        Map.CurrentBoss = foes[6];
        Assert.Same(foes[5], Map.ScanEnemy(Hero, FixedMath.Create(30)));
        Assert.Null(Map.ScanEnemy(Hero, FixedMath.Create(13)));
        Assert.Same(foes[4], Map.GetSkillTarget(Hero, Target_MinHPCreature, selfCamp: false));
    }

    /// <summary>B is a real boss; the list shows each monster's place in the registry.</summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("mm", "12111")]
    [InlineData("mmmmmmm", "12345")]
    [InlineData("mmmmmB", "12346")]
    [InlineData("Bm", "12111")]
    public void The_list_of_all_enemies_has_five_places(string monsters, string list)
    {
        Begin();
        foreach (var kind in monsters) Awake(50, kind == 'B' ? Boss : Biter);
        List<CCreature> targets = [];
        Assert.True(Map.CalculateTargetList(Hero, targets, TargetType.Target_All, selfCamp: false));
        Assert.Equal(list, string.Concat(targets.Select(static target => target.GetId())));
    }

    [Theory]
    [InlineData((int)Target_MinHPCreature, 3)]
    [InlineData((int)Target_MinDefCreature, 1)]
    [InlineData((int)Target_MaxDistanceCreature, 2)]
    [InlineData((int)Target_MaxAtkCreature, 3)]
    [InlineData((int)Target_MaxEnergyCreature, 2)]
    [InlineData((int)Select_Creature, null)]
    public void A_friend_is_picked_by_the_measure_of_the_click_type(int clickType, int? heroId)
    {
        Begin(1, 2, 3);
        CPlayerMgr.Get(3)!.SetHp(999);
        CPlayerMgr.Get(3)!.AddPropNum(CREATURE_PROPID_RUNE_ATTACK, 1);
        CPlayerMgr.Get(2)!.AddPropNum(CREATURE_PROPID_ENERGY, 1);
        Assert.Equal(heroId, (Map.GetSkillTarget(Hero, (eSelect_Targe)clickType, selfCamp: true) as CPlayer)?.GetHeroID());
    }

    [Fact]
    public void In_a_card_battle_each_side_picks_among_the_right_heroes()
    {
        const string Team = """[{"id":1,"level":1,"battle_index":1},{"id":2,"level":1,"battle_index":2},{"id":3,"level":1,"battle_index":3}]""";
        UtilFGNotifyLua.tpsBattleType = EnumTPSBattleType.PVP;
        Assert.True(GameServerManager.StartArena($$"""{"seed":1,"atk_hero_list":{{Team}},"def_hero_list":{{Team}}}"""));
        CGlobalCommonMgr.startMsg!.OnRecv();
        Steps();
        CPlayer[] heroes = [.. CPlayerMgr.All()];
        heroes[3].SetState(DState.State_InStealthMode, true);
        heroes[1].SetHp(100);
        heroes[3].SetHp(1);
        Assert.Same(heroes[1], Map.GetSkillTarget(heroes[0], Target_MinHPCreature, selfCamp: true));
        Assert.Same(heroes[5], Map.GetSkillTarget(heroes[0], Target_MinHPCreature, selfCamp: false));
        Assert.Contains(Map.ScanEnemy(heroes[0], 0), heroes[3..5]);

        List<CCreature> all = [], front = [], weakest = [];
        Map.CalculateTargetList(heroes[0], all, TargetType.Target_All, selfCamp: false);
        Map.CalculateTargetList(heroes[0], front, TargetType.NearestFrontRowHero, selfCamp: true);
        Assert.Equal([heroes[4], heroes[5], heroes[4], heroes[4], heroes[4]], all);
        Map.CalculateTargetList(heroes[0], weakest, TargetType.Target_MinHPPlayer, selfCamp: true);
        Assert.Equal([heroes[1]], front);
        Assert.Equal([heroes[1]], weakest);
    }

    /// <summary>Each candidate is given by its distance and its degrees off the hero's facing.</summary>
    [Theory]
    [InlineData(Strike, 10, 12, 10, 5, 1)]
    [InlineData(Strike, 5, 40, 18, 30, 1)]
    [InlineData(BattleIds.NearestTargetSkill, 5, 40, 18, 30, 0)]
    [InlineData(Strike, 5, 10, 18, 0, 0)]
    [InlineData(Strike, 21, 0, 19, 170, 1)]
    public void The_controlled_hero_prefers_what_is_ahead_and_near(int skillId, int distance, int degrees, int otherDistance,
        int otherDegrees, int winner)
    {
        Begin();
        CMonster[] foes = [At(distance, degrees), At(otherDistance, otherDegrees)];
        Steps();
        Assert.Same(foes[winner], Hero.GetTarget(skillId, 20));
    }

    [Fact]
    public void He_keeps_his_target_and_his_candidates_until_they_age_or_he_moves()
    {
        Begin();
        var first = At(15, 0);
        Steps();
        Assert.Same(first, Hero.GetTarget(Strike, 20));
        var second = At(10, 0);
        Steps(15);
        Assert.Same(first, TablSelect.OnFindNearMonster(20, nearest: false));
        Steps();
        Assert.Same(second, TablSelect.OnFindNearMonster(20, nearest: false));
        Assert.Same(first, Hero.GetTarget(Strike, 20));

        var third = At(5, 0);
        Steps();
        Hero.SetPos(Hero.m_curPos + new Vector2d(0, 2));
        Assert.Same(third, Hero.GetTarget(Strike, 12));
        CMonsterMgr.SetSelectMonster(second.GetId());
        Assert.Same(second, TablSelect.OnFindNearMonster(20, nearest: false));
    }

    [Fact]
    public void A_monster_with_a_collect_distance_switches_the_button()
    {
        Begin();
        var chest = At(3, 0);
        chest.mCheckNearDis = 4;
        Steps();
        Assert.Equal((true, chest), (Battle.Panels.ShowsCollectButton, Hero.GetInteractTarget(4)));
        Hero.SetPos(new Vector2d(40, 40));
        Steps();
        Assert.False(Battle.Panels.ShowsCollectButton);
    }

    [Fact]
    public void The_controlled_hero_can_die_only_after_his_companions()
    {
        Begin(1, 2);
        Hero.OnDamage(990, null);
        Hero.OnDamage(990, null);
        Assert.Equal(49, Hero.GetHP());
        CPlayerMgr.Get(2)!.KillSelf();
        Hero.OnDamage(990, null);
        Assert.True(Hero.IsDie());
    }

    [Fact]
    public void An_arrow_leads_him_to_an_area_and_ends_there()
    {
        Start(CartField);
        var area = CMapAreaObjMgr.GetByDataType(1)!;
        area.SetShow(true);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.MapAreaGuard, new object[] { true, area });
        Hero.SetPos(new Vector2d(90, 60));
        Assert.Equal((System.Numerics.Vector3.UnitZ, -1), (Views.Forward, Hero.m_AreaId));
        Hero.SetPos(area.m_curPos);
        Assert.Equal((false, 1), (area.IsShow, Hero.m_AreaId));
        Assert.Contains(BattleIds.GuardArrowEffect, Views.Destroyed);
    }

    static CMonster Awake(float y, int monsterId = Biter)
    {
        var monster = Place(64, y, monsterId);
        monster.m_AiMonster!.IsPause = false;
        return monster;
    }

    static CMonster At(int distance, int degrees) => Map.CreateMonster(Dummy, Hero.m_curPos + Vector2d.FromHeading(degrees) * distance, 0)!;
}
