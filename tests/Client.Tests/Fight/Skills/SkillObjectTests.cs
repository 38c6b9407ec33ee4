using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Skills;

public sealed class SkillObjectTests : SkillTest
{
    const int Straight = 1000012, Chasing = 1301, Thrown = 1401, Curves = 1402, Fan = 1203, WallAhead = 1702, WallAtPoint = 2105;

    /// <summary>
    /// A monster shoots at the hero from 16 units, with bullets of 20 units a second. The hero may walk off sideways at 10.
    /// </summary>
    [Theory]
    [InlineData(Straight, "stands", "11", 12)]
    [InlineData(Straight, "walks", "", 16)]
    [InlineData(Straight, "dies", "", 16)]
    [InlineData(Straight, "owner leaves", "", 16)]
    [InlineData(Chasing, "stands", "13", 14)]
    [InlineData(Chasing, "walks", "17", 18)]
    [InlineData(Chasing, "dies", "", 14)]
    [InlineData(Chasing, "owner leaves", "", 47)]
    [InlineData(Thrown, "stands", "13", 32)]
    [InlineData(Thrown, "walks", "", 32)]
    [InlineData(Thrown, "dies", "", 32)]
    [InlineData(Thrown, "owner leaves", "", 32)]
    public void A_bullet_hits_or_misses_and_ends(int skillId, string then, string hits, int lastFrame)
    {
        Begin();
        var foe = Place(64, 48);
        Use(foe, skillId, Hero);
        if (then == "walks") Hero.MoveTo(new Vector2d(100, 32));
        if (then == "dies") Hero.KillSelf();
        if (then == "owner leaves") Map.Leave(foe);
        Assert.Equal(hits, HitFrames(Hero, lastFrame - 1));
        Assert.Single(CSkillObjectMgr.All());
        Steps();
        Assert.Empty(CSkillObjectMgr.All());
    }

    [Theory]
    [InlineData(0, 0.5f, true)]
    [InlineData(0, 1.5f, true)]
    [InlineData(0, 2.5f, true)]
    [InlineData(0, 3.5f, true)]
    [InlineData(1.2f, 1, false)]
    [InlineData(0, -1.2f, false)]
    public void A_straight_bullet_hits_from_its_caster_on(float aside, float ahead, bool hits)
    {
        Begin();
        var foe = Place(64 + aside, 32 + ahead);
        Use(Hero, Straight);
        Assert.Equal(hits, HitFrames(foe, 16) != "");
    }

    [Fact]
    public void A_bullet_in_the_pool_doesn_t_keep_its_battle()
    {
        Begin();
        Use(Hero, Straight);
        var bullet = Assert.Single(CSkillObjectMgr.All());
        Assert.Same(Map, bullet.Map);
        Begin();
        Assert.Same(Map, bullet.Map);
    }

    [Theory]
    [InlineData(Straight)]
    [InlineData(Chasing)]
    public void Bullets_fly_over_what_stops_a_walker(int skillId)
    {
        Begin();
        Spawn(Cart, 64, 40, length: 5, width: 1);
        var foe = Place(64, 48);
        Use(foe, skillId, Hero);
        Assert.False(Map.IsCanGo(new Vector2d(64, 40)));
        Assert.NotEqual("", HitFrames(Hero, 16));
    }

    [Fact]
    public void A_fan_waits_spreads_and_stays_to_hit_whoever_comes()
    {
        Begin();
        List<int> appeared = [];
        Views.Listener = (_, cmd) => appeared.AddRange(cmd is CmdFspDynamicEffect { bCreate: true } item ? [item.index] : []);
        Use(Hero, Fan);
        Steps(3);
        Assert.Equal("(64, 34) (64, 34)", Places());
        Steps(9);
        Assert.Equal("(64, 43) (68, 42)", Places());
        Assert.Equal([0, 1], appeared);
        Assert.Equal("1", HitFrames(Place(68, 42), 3));
        Assert.Empty(CSkillObjectMgr.All());
    }

    [Fact]
    public void Curves_land_on_and_around_the_aim_each_with_a_warning()
    {
        Begin();
        var boss = Place(64, 50, Boss);
        Use(Hero, Curves, boss);
        Assert.Equal("(64, 50) (62, 47) (63, 51)", Places());
        Assert.Equal([7, 7, 7, 7], Views.Effects);
        Assert.Equal("8 11 14", HitFrames(boss, 40));
    }

    [Theory]
    [InlineData(WallAtPoint, 37, 43, 2.5f)]
    [InlineData(WallAhead, 33, 43, 2)]
    public void A_barrier_blocks_for_a_time_stops_all_inside_and_hits_the_enemies(int skillId, float back, float front, float halfWidth)
    {
        Begin(1, 2);
        var foe = Place(64, 40);
        var friend = CPlayerMgr.Get(2)!;
        friend.SetPos(new Vector2d(65, 40));
        friend.MoveTo(new Vector2d(65, 60));
        Use(Hero, skillId, foe);
        Steps();
        Assert.Equal((true, 2000, false), (foe.GetHP() < 1000, friend.GetHP(), friend.m_beginMove));
        Assert.Equal([true, false, false, true, false, true],
            [Free(0, back - 0.1f), Free(0, back), Free(0, front), Free(0, front + 0.1f), Free(halfWidth, 40), Free(halfWidth + 0.1f, 40)]);
        Steps(23);
        Assert.Empty(Map.Barriers);

        static bool Free(float side, float y) => Map.IsCanGo(new Vector2d(64 + side, y));
    }

    [Fact]
    public void A_barrier_whose_caster_has_left_is_not_put_up()
    {
        Begin();
        var foe = Place(64, 48);
        Use(foe, WallAtPoint, Hero);
        Map.Leave(foe);
        Steps();
        Assert.Equal((0, 0), (Map.Barriers.Count, CSkillObjectMgr.All().Count));
    }

    static string Places() => string.Join(' ', CSkillObjectMgr.All().Select(static obj => Rounded(obj.m_curPos)));
}
