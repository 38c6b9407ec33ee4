using System.Numerics;
using Samples;
using Xunit;
using ZorvGame;
using static ZorvGame.EThingType;

namespace Client.Tests.Fight.Simulation;

public sealed class MovementTests : BattleTest
{
    const long Step = 41940;

    public MovementTests() => Start();

    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(0.75f, 2)]
    [InlineData(6.5f, 11)]
    public void A_walker_lands_exactly_on_his_end_point(float distance, int frames)
    {
        var walker = Spawn(Dummy, 40, 40);
        var end = new Vector2d(40, 40 + distance);
        var arrivals = 0;
        walker.MoveTo(end);
        walker.m_moveCallBack = () => arrivals++;
        Steps(frames - 1);
        Assert.Equal((40 * FixedMath.One + (frames - 1) * Step, 0), (walker.m_curPos.y, arrivals));
        Steps(3);
        Assert.Equal((end, 1, false, CmdFspEnum.eFspIdle), (walker.m_curPos, arrivals, walker.m_beginMove, walker.m_creatueLogic));
        Assert.Equal(Map.ToWorldPos(end), walker.m_mtBase!.GetPos());
    }

    [Fact]
    public void A_walker_slides_along_a_barrier_and_still_reaches_his_end_point()
    {
        var cart = Spawn(Cart, 40, 50, length: 4, width: 1);
        var walker = Spawn(Dummy, 39, 45);
        var end = new Vector2d(42, 60);
        walker.MoveTo(end);
        var slid = 0L;
        for (var frame = 0; frame < 60; frame++)
        {
            var before = walker.m_curPos;
            Steps();
            Assert.False(cart.IsContain(walker.m_curPos));
            if (walker.m_curPos.y == before.y && walker.m_curPos.x != before.x) slid = walker.m_curPos.x - before.x;
        }
        Assert.Equal((end, Step), (walker.m_curPos, slid));
    }

    [Fact]
    public void A_walker_slides_on_however_closely_he_follows_the_edge()
    {
        var cart = Spawn(Cart, 40, 50, dir: 25, length: 4, width: 1);
        var walker = Spawn(Dummy, 40, 45);
        List<long> stuck = [];
        for (var offset = -20L; offset <= 20; offset++)            // in 1/65536 of a unit
        {
            var start = (cart.m_pos3 + cart.m_pos4) / 2 + new Vector2d(0, offset);
            walker.StopMove();
            walker.SetPos(start);
            walker.MoveTo(new Vector2d(40, 60));
            Steps(4);
            if (Vector2d.Distance(walker.m_curPos, start) < Step) stuck.Add(offset);
        }
        Assert.Empty(stuck);
    }

    [Fact]
    public void A_move_command_ends_at_its_point_even_in_the_corner_that_no_zone_lists()
    {
        Battle.Views.StaticData = null;
        Start();
        var walker = Spawn(Dummy, 12, 5);
        Assert.NotNull(walker.ZoneLink.Zone);
        walker.PushCommand(new CmdFspLogicMove { m_pos = new Vector2d(5, 5) });
        Steps(20);
        Assert.Equal((new Vector2d(5, 5), false, null), (walker.m_curPos, walker.m_beginMove, walker.ZoneLink.Zone));
    }

    [Fact]
    public void A_wall_holds_a_walker_without_taking_his_facing_until_he_turns()
    {
        var walker = Spawn(Dummy, 17, 40);
        walker.SendMoveMessage(Vector2d.left);
        Steps(10);
        Assert.Equal((17 * FixedMath.One - Step, Vector2d.left, true), (walker.m_curPos.x, walker.m_dirPos, walker.m_beginMove));
        walker.SendMoveMessage(Vector2d.right);
        Steps();
        Assert.Equal(new Vector2d(17, 40), walker.m_curPos);
    }

    [Fact]
    public void Zones_list_their_objects_in_the_order_of_arrival()
    {
        CMonster first = Spawn(Dummy, 29.5f, 45), second = Spawn(Dummy, 35, 45), third = Spawn(Dummy, 36, 45);
        first.MoveTo(new Vector2d(31, 45));
        Steps();
        Assert.True(Map.GetZone(4 * 26 + 2)!.IsEmpty);
        Assert.Equal([second, third, first], MonstersIn(4 * 26 + 3));
        Map.Leave(third);
        first.SetPos(new Vector2d(5, 5));
        Assert.Equal([second], MonstersIn(4 * 26 + 3));
        Assert.Empty(MonstersIn(0));
    }

    [Fact]
    public void Input_acts_in_the_next_frame_and_not_at_all_for_a_creature_that_is_gone()
    {
        var gone = Spawn(Dummy, 40, 40);
        gone.SendMoveMessage(Vector2d.up);
        Map.Leave(gone);
        Hero.SendMoveMessage(Vector2d.left);
        Hero.SendMoveMessage(Vector2d.right);
        Assert.False(Hero.m_beginMove);
        Steps();
        Assert.Equal((new Vector2d(40, 40), 64 * FixedMath.One + Step), (gone.m_curPos, Hero.m_curPos.x));
        Assert.Equal(Vector2d.up, Hero.m_dirPos);
        Hero.SendStopMoveMessage();
        Steps(2);
        Assert.Equal(64 * FixedMath.One + Step, Hero.m_curPos.x);
    }

    [Theory]
    [InlineData(false, 1000)]
    [InlineData(true, 333)]
    public void After_a_dash_the_hero_walks_at_his_own_speed(bool isShooting, int hundredths)
    {
        if (isShooting) Hero.EnterShootCombat(1000);
        Hero.DoMove(FixedMath.Create(50), 1, Vector2d.up, from: MoveOrigin.Sprint);
        Hero.SendMoveMessage(Vector2d.right);
        Steps();
        Assert.Equal(hundredths, FixedMath.ToInt(Hero.m_moveSpeed * 100));
        Steps(16);
        Assert.Equal((Hero.GetSpeed(), false), (Hero.m_moveSpeed, Battle.Panels.isPressShooting));
    }

    [Fact]
    public void Only_the_controlled_hero_keeps_a_move_that_comes_while_he_is_busy()
    {
        var dummy = Spawn(Dummy, 40, 40);
        Hero.SetActionTime(200);
        dummy.SetActionTime(200);
        Hero.SendMoveMessage(Vector2d.right);
        dummy.SendMoveMessage(Vector2d.left);
        Steps(3);
        Assert.Equal((8, false), (Hero.GetActionTime(), Hero.m_beginMove));
        Steps();

        // The dummy's message has reused the command object since, so the hero must have kept a copy.
        Assert.Equal((true, Vector2d.right, false), (Hero.m_beginMove, Hero.m_movedirPos, dummy.m_beginMove));
    }

    [Theory]
    [InlineData("State_Faint", 0, false)]
    [InlineData("State_Faint", 1, true)]
    [InlineData("State_LimitMove", 1, false)]
    [InlineData("State_Silent", 0, true)]
    public void A_state_stops_a_move_unless_a_skill_may_drive_it(string state, int skillId, bool goesOn)
    {
        var dummy = Spawn(Dummy, 40, 40);
        dummy.DoMove(dummy.GetSpeed(), skillId, Vector2d.up);
        dummy.SetState(Enum.Parse<DState>(state), true);
        Steps();
        Assert.Equal(goesOn, dummy.m_beginMove);
    }

    [Theory]
    [InlineData(MoveOrigin.KeepFacing, false)]
    [InlineData(MoveOrigin.Pushed, false)]
    [InlineData(MoveOrigin.KeepFacing, true)]
    public void A_steered_hero_runs_on_after_a_push_or_a_dash(int from, bool isHit)
    {
        PlainBattle.EnterPractice();
        var player = new HeldStick(Battle.Panels);
        Play(5);
        Hero.MoveBySkill(1, Vector2d.right, Hero.m_curPos + Vector2d.right * 4, FixedMath.Create(16), from);
        if (isHit) Map.RegisterBeSkillEvent(null, Hero, null);
        Play(20);
        var before = Hero.m_curPos.x;
        Play(10);
        Assert.Equal(before + 10 * Step, Hero.m_curPos.x);

        void Play(int steps)
        {
            for (var i = 0; i < steps; i++)
            {
                player.Step();
                Steps();
            }
        }
    }

    [Fact]
    public void Walking_allocates_nothing()
    {
        Spawn(Cart, 40, 50, dir: 20, length: 4, width: 1);
        var walker = Spawn(Dummy, 40, 20);
        Steps();
        walker.MoveTo(new Vector2d(40, 120));
        Steps(2);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Steps(200);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal(111, FixedMath.ToInt(walker.m_curPos.y));
    }

    static List<CObject> MonstersIn(int zoneId)
    {
        List<CObject> found = [];
        foreach (var obj in Map.GetZone(zoneId)!.GetObjList(THINGCLASS_MONSTER)) found.Add(obj);
        return found;
    }

    /// <summary>Holds the move stick to the right.</summary>
    sealed class HeldStick(PlainPanels panels) : StagePlayer(panels)
    {
        protected override void Act(CMasterPlayer leader) => Steer(Vector2.UnitX);
    }
}
