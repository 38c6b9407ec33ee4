using System.Numerics;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Simulation;

public sealed class MapTests : BattleTest
{
    [Fact]
    public void A_grid_is_stored_x_first_in_bits_one_to_four()
    {
        var bytes = CStaticBlock.FromText("#...\r\n....\r\n..#.\r\n#..#\r\n");
        Assert.Equal([2, 0, 0, 0, 0b10010, 0, 0b100, 0b10], bytes);
        bytes[5] = 0xE1;
        var grid = new CStaticBlock();
        Assert.True(grid.Load(new JGameStream(bytes)));
        var blocked = from x in Enumerable.Range(-1, 6) from y in Enumerable.Range(-1, 6) where grid.Isblock(x, y) select (x, y);
        Assert.Equal([(0, 0), (0, 3), (2, 1), (3, 0)], blocked);
        Assert.StartsWith("line 2:", Assert.Throws<FormatException>(() => CStaticBlock.FromText("..\n.x")).Message);
    }

    [Fact]
    public void Heights_are_hundredths_and_zero_outside_the_data()
    {
        int[] words = [2, 1, 0, 0, 0, 0, 0, 250, 0, 0];
        Battle.Views.HeightData = [.. words.SelectMany(BitConverter.GetBytes)];
        Start();
        Assert.Equal([2.5f, 0, 0], [Map.GetBlockHeight(1, 1), Map.GetBlockHeight(-1, 0), Map.GetBlockHeight(3, 1)]);
        Assert.Equal(new Vector3(0.75f, 2.5f, 0.5f), Map.ToWorldPos(new Vector2d(1.5f, 1)));
    }

    [Fact]
    public void Zones_are_ten_units_wide_and_their_rectangles_end_at_the_map()
    {
        Start();
        Assert.Equal((28, 675), (CMap.CalcZoneId(new Vector2d(25.5f, 13f)), CMap.CalcZoneId(new Vector2d(259.9f, 259.9f))));
        Assert.Equal(new ZoneRect(0, 0, 2, 2), CMap.GetRectInRadius(2, 0));
        Assert.Equal(new ZoneRect(22, 22, 25, 25), CMap.GetRectInRadius(3, 675));
        Assert.Null(Map.GetZone(676));
    }

    [Theory]
    [InlineData(40, 40, 1, 40, 40)]
    [InlineData(15, 40, 1, 15, 40)]
    [InlineData(15, 40, 2, 16, 40)]
    [InlineData(14, 14, 3, 16, 16)]
    [InlineData(60, 60, 99, 60, 62)]
    public void The_nearest_free_point_lies_on_the_axes_before_the_corners(int x, int y, int depth, int freeX, int freeY)
    {
        Start();
        Spawn(Cart, 60, 60, length: 3, width: 1);
        var pos = new Vector2d(x, y);
        Assert.Equal(Map.FindEmptyPos(ref pos, depth), Map.IsCanGo(pos));
        Assert.Equal(new Vector2d(freeX, freeY), pos);
    }

    [Fact]
    public void A_random_point_is_given_up_after_ten_tries()
    {
        Start();
        var pos = new Vector2d(5, 5);
        Assert.False(Map.findRandomPos(ref pos, 3));
        Assert.Equal((new Vector2d(5, 5), 20), (pos, Logic.Context.RandomDraws));
    }

    [Fact]
    public void An_area_is_a_turned_rectangle_whose_effects_end_with_the_battle()
    {
        var views = new EffectViews();
        BattleOutput.Views = views;
        Start(CartField);
        var area = CMapAreaObjMgr.GetByDataType(1)!;
        Assert.Equal((true, false), (area.IsContain(new Vector2d(91.5f, 93.5f)), area.IsContain(new Vector2d(92.5f, 90f))));
        area.SetShow(true);
        area.SetShow(true);
        Assert.True(CMapAreaObjMgr.IsExistShowMapAreaObj());
        Assert.Equal([330000008, 300028], views.Alive);
        Start();
        Assert.Empty(views.Alive);
    }

    [Fact]
    public void A_new_object_takes_the_place_that_was_freed_last_from_the_next_frame_on()
    {
        Start();
        CMonster[] old = [Spawn(Dummy, 30, 30), Spawn(Dummy, 32, 30), Spawn(Dummy, 34, 30)];
        Steps();
        Map.Leave(old[0]);
        Map.Leave(old[1]);
        var young = Spawn(Dummy, 36, 30);
        var stepped = Map.GetObjList(EThingType.THINGCLASS_MONSTER);
        Assert.Equal((young, 1), (CMonsterMgr.Get(4), stepped.Count));
        Spawn(Dummy, 38, 30);
        Steps();
        Assert.Equal([5, 4, 3], stepped.Keys);
    }

    [Fact]
    public void Each_map_has_tables_of_its_own()
    {
        Start();
        var main = Spawn(Dummy, 30, 30);
        var other = CMapMgr.Create<CMap>(EmptyField, EmptyField, Logic, uid: 7).CreateMonster(Dummy, new Vector2d(30, 30), 0)!;
        Assert.NotSame(main, other);
        Assert.Equal((main, other), (CMonsterMgr.Get(1), CMonsterMgr.Get(1, 7)));
        CThingMgr.CleanUp(7);
        Assert.Equal((main, null, true), (CMonsterMgr.Get(1), CMonsterMgr.Get(1, 7), other.m_mtBase!.m_Destory));
        Assert.NotNull(Hero);
    }

    /// <summary>An effect's handle is its id.</summary>
    sealed class EffectViews : PlainViews
    {
        public List<int> Alive { get; } = [];

        public override int CreateEffect(int effectId, System.Numerics.Vector3 pos, System.Numerics.Vector3 rotation, float seconds,
            float scale, Action<int>? loaded)
        {
            Alive.Add(effectId);
            return effectId;
        }

        public override void DestroyEffect(int handle) => Alive.Remove(handle);
    }

    [Fact]
    public void A_cleaned_zone_lets_go_of_every_kind_and_takes_objects_again()
    {
        Start();
        CObject[] inside = [Hero, Spawn(Dummy, 64, 33), Spawn(Dummy, 65, 33)];
        var zone = Map.GetZone(Hero.GetZoneId())!;
        Assert.All(inside, obj => Assert.Same(zone, obj.ZoneLink.Zone));
        zone.Cleanup();
        Assert.True(zone.IsEmpty);
        Assert.All(inside, obj => Assert.Equal(default, obj.ZoneLink));

        zone.OnObjectEnter(inside[2]);
        zone.OnObjectLeave(inside[1]);
        var monsters = zone.GetObjList(EThingType.THINGCLASS_MONSTER);
        Assert.Equal((true, inside[2], false), (monsters.MoveNext(), monsters.Current, monsters.MoveNext()));
    }
}
