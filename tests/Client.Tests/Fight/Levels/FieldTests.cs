using Samples;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Levels;

/// <summary>The sample game's fields. People walk straight, slide along obstacles, and seek no way.</summary>
public sealed class FieldTests : LevelTest
{
    const int Raider = 2001, ClubBlow = 2101;

    public static TheoryData<int> Fields => [1, 2, 11, 12, 13, 14];

    [Theory]
    [MemberData(nameof(Fields))]
    public void Whoever_approaches_an_enemy_gets_to_him_around_all_obstacles(int mapId)
    {
        EnterField(mapId, 1, 2);
        Battle.SetAutomatic(true);
        var raider = Spawn(Raider, 64, 60);
        var companion = CPlayerMgr.Get(2)!;
        List<string> lost = [];
        foreach (var from in FreePlaces(17))
            foreach (var to in FreePlaces(17))
            {
                Approach(raider, Hero, from, to);
                Approach(Hero, raider, from, to);
                Approach(companion, raider, from, to);
            }
        Assert.Empty(lost);

        // Only the walker is stepped, so his enemy stands still, and no cast begins.
        void Approach(CCreature walker, CCreature enemy, Vector2d from, Vector2d to)
        {
            walker.StopMove();
            walker.SetPos(from);
            enemy.SetPos(to);
            walker.Ai!.SetCurEnemy(enemy);
            walker.Ai.ToIdle();
            var attack = walker is CPlayer hero ? hero.SkillRowByIndex(SkillSlot.Attack)! : BattleTables.Skill(ClubBlow)!;
            var step = 0;
            for (; step < 500 && walker.DistanceTo(enemy) > attack.MaxRange; step++) walker.EnterFrame(step);
            if (step == 500 || !Map.IsCanGo(walker.m_curPos))
                lost.Add($"{walker.GetId()} from {from.ToVector2()} to {to.ToVector2()}: stood at {walker.m_curPos.ToVector2()}");
        }
    }

    [Theory]
    [MemberData(nameof(Fields))]
    public void Nobody_gets_stuck_between_a_field_s_free_places_and_the_heroes_start(int mapId)
    {
        EnterField(mapId, 1);
        var hero = Hero;
        var start = new Vector2d(64, 40);
        var stuck = new List<string>();
        foreach (var place in FreePlaces(3))
        {
            if (!Walks(place, start)) stuck.Add($"{place.ToVector2()} to the start: stood at {hero.m_curPos.ToVector2()}");
            if (!Walks(start, place)) stuck.Add($"the start to {place.ToVector2()}: stood at {hero.m_curPos.ToVector2()}");
        }
        Assert.Empty(stuck);

        bool Walks(Vector2d from, Vector2d to)
        {
            hero.StopMove();
            hero.SetPos(from);
            hero.MoveTo(to);
            for (var step = 0; step < 400 && hero.m_beginMove; step++) hero.EnterFrame(step);
            return Vector2d.Distance(hero.m_curPos, to) < FixedMath.One;
        }
    }

    [Fact]
    public void Nobody_leaves_the_card_battle_s_field_for_a_place_that_no_zone_lists()
    {
        FightTables.LoadSample();
        Battle.Views.StaticData = null;
        PlainBattle.StartCardsNow(SampleLevels.CardBattleJson);
        var hero = CPlayerMgr.All().First();
        hero.Ai!.IsPause = true;
        for (var heading = 0; heading < 360; heading += 5)
        {
            hero.StopMove();
            hero.SetPos(new Vector2d(21, 21));
            hero.DoMove(hero.GetSpeed(), 0, Vector2d.FromHeading(heading));
            for (var step = 0; step < 100; step++)
            {
                hero.EnterFrame(step);
                Assert.NotNull(hero.ZoneLink.Zone);
            }
        }
    }

    void EnterField(int mapId, params int[] heroIds)
    {
        FightTables.LoadSample();
        Battle.Views.StaticData = null;
        Start(PlainBattle.Request(mapId, heroIds));
        StepUntil(() => Battle.Panels.IsFighting);
    }

    static IEnumerable<Vector2d> FreePlaces(int spacing) =>
        from x in Enumerable.Range(0, 92 / spacing + 1)
        from y in Enumerable.Range(0, 96 / spacing)
        let place = new Vector2d(20 + x * spacing, 16 + y * spacing)
        where Map.IsCanGo(place)
        select place;
}
