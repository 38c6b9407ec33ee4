using Samples;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Levels;

/// <summary>The sample game's fields. People walk straight, slide along obstacles, and seek no way.</summary>
public sealed class FieldTests : LevelTest
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(11)]
    [InlineData(12)]
    [InlineData(13)]
    [InlineData(14)]
    public void Nobody_gets_stuck_between_a_field_s_free_places_and_the_heroes_start(int mapId)
    {
        FightTables.LoadSample();
        Battle.Views.StaticData = null;
        Start(PlainBattle.Request(mapId, 1));
        StepUntil(() => Battle.Panels.IsFighting);
        var (hero, start, stuck) = (Hero, new Vector2d(64, 40), new List<string>());
        for (var x = 20; x < 112; x += 3)
            for (var y = 16; y < 112; y += 3)
            {
                var place = new Vector2d(x, y);
                if (!Map.IsCanGo(place)) continue;
                if (!Walks(place, start)) stuck.Add($"{x},{y} to the start: stood at {hero.m_curPos.x >> 16},{hero.m_curPos.y >> 16}");
                if (!Walks(start, place)) stuck.Add($"the start to {x},{y}: stood at {hero.m_curPos.x >> 16},{hero.m_curPos.y >> 16}");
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
}
