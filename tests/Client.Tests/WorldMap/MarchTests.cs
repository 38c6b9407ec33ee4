using System.Numerics;
using Client.Script;
using Client.WorldMap.Marches;
using Engine.Objects;
using Testing;
using Xunit;

namespace Client.Tests.WorldMap;

public sealed class MarchTests : Headless
{
    static readonly Vector3[] s_way = [new(0, 0, 0), new(0, 0, 1), new(1, 0, 1), new(1, 0, 0)];
    static readonly Vector3[] s_formation = [new(0.2f, 0, 0), new(0, 0, -0.2f)];

    readonly List<string> _heard = [];

    static ArmyMoveMgr Moves => ArmyMoveMgr.Instance;

    [Theory]
    [InlineData(EnumMoveType.SoldierMove, "", "turn turn end 1 2")]
    [InlineData(EnumMoveType.SoldierMove, "1", "turn turn end 1")]
    [InlineData(EnumMoveType.SoldierMove, "end", "turn turn end")]
    [InlineData(EnumMoveType.CenterMove, "", "turn turn end 1 2")]
    [InlineData(EnumMoveType.CenterMove, "turn", "turn")]
    internal void A_march_tells_each_event_once_also_when_a_callback_removes_it(EnumMoveType type, string removesAt, string events)
    {
        var (move, centre, soldiers) = March(type, name =>
        {
            _heard.Add(name);
            return name == removesAt;
        });
        Steps(240);

        Assert.Equal(events, string.Join(' ', _heard));
        Assert.Equal(removesAt != "", ReferenceEquals(move, Moves.CreateArmyMove()));
        if (removesAt != "") return;
        Assert.Equal(s_way[^1], centre.Position);
        foreach (var (i, soldier) in soldiers.Index())
            Assert.True(Vector3.Distance(soldier.Position, s_way[^1] - s_formation[i]) < 0.003f, $"{soldier.Position}");
    }

    [Fact]
    public void An_army_rests_on_a_way_point_and_one_that_fails_stops_no_other()
    {
        var (_, failing, _) = March(EnumMoveType.SoldierMove, _ => throw new InvalidOperationException("script"),
            () => throw new InvalidOperationException("script"));
        var (move, centre, _) = March(EnumMoveType.SoldierMove, _ => false);
        List<Vector3> way = [.. s_way];
        move.StartMove(0, way, way, 3, 0);
        move.StartMove(1, way, way, 3, 0);
        move.SetSpeed(60);
        Allow("failed: script");
        foreach (var point in (int[])[1, 1, 2, 2])
        {
            Steps(1, 0.02);
            Assert.Equal(s_way[point], centre.Position);
        }
        move.StopMove();
        Steps(120);
        Assert.Equal((s_way[2], 0), (centre.Position, way.Count));
        Steps(120);
        Assert.Equal(s_way[^1], failing.Position);

        ModelReload.LuaReferenceRelease();
        Assert.Same(move, Moves.CreateArmyMove());
    }

    [Fact]
    public void A_step_allocates_nothing_and_a_change_of_type_moves_no_soldier()
    {
        var (move, _, soldiers) = March(EnumMoveType.SoldierMove, _ => false);
        Assert.Equal(0, LeastAllocation(() => Steps(5)));
        foreach (var type in (EnumMoveType[])[EnumMoveType.CenterMove, EnumMoveType.SoldierMove])
        {
            var before = soldiers[0].Position;
            move.SetMoveType(type);
            move.GetSoldierPosXYZ(0, out var x, out var y, out var z);
            Assert.True(Vector3.Distance(before, soldiers[0].Position) + Vector3.Distance(before, new Vector3(x, y, z)) < 1e-4f);
            Steps(5);
        }
    }

    [Fact]
    public void An_army_with_a_lower_rate_steps_by_the_gathered_time()
    {
        var (move, centre, _) = March(EnumMoveType.SoldierMove, _ => false);
        move.Init(10, null, centre, null, null, null, null, 0, null, null);
        Steps(2, 0.04);
        Assert.Equal(0, centre.Position.Z);
        Steps(1, 0.04);
        Assert.Equal(0.12f, centre.Position.Z, 1e-5f);
    }

    [Theory]
    [InlineData(0.2f, true, 0, 5)]
    [InlineData(0.05f, true, 0, 1.8f)]
    [InlineData(0.005f, true, 0, 1)]
    [InlineData(0.12f, true, 2, 1.8f)]
    [InlineData(0.0005f, false, 0, 0)]
    [InlineData(0.0015f, false, 2, 0)]
    [InlineData(0.0015f, false, 0, 1)]
    public void A_soldier_hurries_the_more_it_lags(float lag, bool isMoving, float scale, float factor)
    {
        var centre = new SceneObject("centre").Transform;
        var soldier = new SceneObject("soldier").Transform;
        var hasArrived = WorldMarchRoadUtil.UpdateSoldierPos(new Vector3(lag, 0, 0), centre, soldier, isMoving, 0.01f, 0.1f, -1, scale);
        Assert.Equal(factor == 0, hasArrived);
        Assert.Equal(factor * 0.001f, soldier.Position.X, 1e-6f);
    }

    static void Steps(int count, double seconds = 1.0 / 60)
    {
        for (var i = 0; i < count; i++)
        {
            Frame(seconds);
            Moves.Update();
        }
    }

    /// <summary>Starts a march that turns within one step. The listener returns whether to remove the move.</summary>
    static (ArmyMove Move, Transform Centre, Transform[] Soldiers) March(EnumMoveType type, Func<string, bool> listener,
        Action? onStep = null)
    {
        var move = Moves.CreateArmyMove();
        var centre = new SceneObject("centre").Transform;
        var root = new SceneObject("soldiers").Transform;
        Transform[] soldiers = [new SceneObject("a", root).Transform, new SceneObject("b", root).Transform];
        move.Init(Engine.Host.Window.FrameRate, null, centre, null, root,
            (_, _, _, _, _, _, _, _) => Tell("turn"), number => Tell($"{number}"), 1e5f, () => Tell("end"),
            (_, _, _, _, _, _) => onStep?.Invoke());
        move.AddLayoutFollowPoint(0, [.. s_formation]);
        move.AddLayoutFollowPoint(0, []);
        move.SetMoveType(type);
        move.InitSoldierData(2);
        for (var i = 0; i < 2; i++) move.AddSoldierTrans(i, soldiers[i]);
        move.SetSpeed(1);
        move.SetSoldierSpeed(1);
        move.StartMove(1, null, [.. s_way], 3, 0);
        return (move, centre, soldiers);

        void Tell(string name)
        {
            if (listener(name)) Moves.RemoveArmyMove(move);
        }
    }
}
