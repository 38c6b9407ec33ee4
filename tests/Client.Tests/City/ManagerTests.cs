using Client.App;
using Client.City.Figures;
using Client.City.Figures.Managers;
using Client.City.Paths;
using Client.Common;
using Client.Script;
using Xunit;

namespace Client.Tests.City;

public sealed class ManagerTests : WalkTest
{
    public static TheoryData<string> All => ["NpcMgr", "CityPathFindMgr", "NpcMgr_old", "CityPathFindMgr_old"];

    [Theory]
    [MemberData(nameof(All))]
    public void Requests_are_answered_and_leave_all_flags_as_they_were(string manager)
    {
        Start(manager);
        var flags = Flags();
        var worker = AddWorker(205);
        int[] opened = [.. House, House[0]];

        Run(worker, new { grid = 1105, grid_list = opened, end_state = 9 });
        Assert.Equal(flags, Flags());
        FramesUntil(() => Arrivals.Count == 1);
        Assert.Equal(("9,5", WalkState.CutDown), (Arrivals[0], worker.State));

        Expect("工人寻路失败!!");
        Expect("格子越界, grid id: 7777");
        Run(worker, new { grid = 1616, grid_list = opened.Append(7777) }, then: () => Assert.Equal(flags, Flags()));
        Assert.Equal("-1,-1", Arrivals[1]);
        Assert.Equal(float.MaxValue, Manager.GetPathLength(Request(worker.Transform, new { grid = 1616, grid_list = opened })));
        Assert.Equal(3, Manager.GetPathLength(Request(worker.Transform, new { grid = 305, grid_list = opened })), 3);

        Expect("不合法的格子5555");
        Run(worker, new { grid = 5555, grid_list = opened });
        var missing = Assert.Throws<ArgumentException>(() => Run(worker, new { grid = 205, grid_list = opened, path_length_limited = 1 }));
        Assert.Contains("path_length_max", missing.Message);
        Assert.Equal((flags, 2), (Flags(), Arrivals.Count));

        var answers = new List<string>();
        Send("get_run_paths", null, new { grid = 1105, grid_list = opened, current_grid_x = 11, current_grid_y = 12 },
            new Callback<string, string>((xs, ys) => answers.Add(xs + ys)));
        Assert.Equal(["[11][7]"], answers);

        // Ten cells lead from (9, 5) to (9, 14), and the last three are kept.
        Run(worker, new { grid = 914, path_length_limited = 5, path_length_max = 3 });
        Assert.Equal(new GridCell(9, manager == "CityPathFindMgr_old" ? 11 : 12), worker.m_current_grid);
        FramesUntil(() => Arrivals[^1] == "9,14");
        Assert.Equal(flags, Flags());
    }

    [Theory]
    [InlineData("NpcMgr", true, true)]
    [InlineData("CityPathFindMgr", false, false)]
    [InlineData("NpcMgr_old", true, true)]
    [InlineData("CityPathFindMgr_old", true, false)]
    public void The_managers_differ_in_diagonals_and_in_figures_without_a_controller(string manager, bool heedsDiagonals,
        bool addsController)
    {
        Start(manager);
        dynamic finder = Manager;
        var from = new System.Numerics.Vector2(7, 2);
        var to = new System.Numerics.Vector2(15, 8);
        var route = ((System.Collections.IEnumerable)finder.GenerateWalkPath(from, to, true)).Cast<object>();
        Assert.Equal(heedsDiagonals, route.Count() == 15);

        var figure = NewFigure();
        Send("worker_run", figure, new { grid = 303 });
        Assert.Equal(addsController, figure.Get<FigureCtl>() != null);
    }

    [Theory]
    [MemberData(nameof(All))]
    public void A_callback_may_send_the_next_request(string manager)
    {
        Start(manager);
        var worker = AddWorker(202);
        Expect("工人寻路失败!!");
        Run(worker, new { grid = 1616, grid_list = House },
            () => Run(worker, new { grid = 1105, grid_list = House }, () => Run(worker, new { grid = 210 })));
        FramesUntil(() => Arrivals.Count == 3);
        Assert.Equal(("-1,-1", "2,10"), (Arrivals[0], Arrivals[2]));
    }

    [Theory]
    [MemberData(nameof(All))]
    public void A_broken_grid_is_one_error_and_the_old_one_stays(string manager)
    {
        Start(manager);
        var flags = Flags();
        Expect("Record 1 (id 9) lies at (20, 0)");
        SendGrid([(1, 0, 0), (9, Side, 0)]);
        Expect("Record 1 repeats the id 1");
        SendGrid([(1, 0, 0), (1, 1, 0)]);
        Assert.Equal(flags, Flags());

        // Only the newer managers take a grid with unnamed cells, and their wanderers keep to the named ones.
        if (manager.EndsWith("_old", StringComparison.Ordinal)) Expect("No record names the cell (0, 0)");
        SendGrid([(101, 1, 1), (102, 1, 2)]);
        Assert.Equal(manager.EndsWith("_old", StringComparison.Ordinal) ? Side * Side : 2,
            Manager.LoadedGrid!.grid_data.grid_id_2_coord_list.Count);
        if (Manager is NpcMgr newer) Assert.Equal([new(1, 1), new GridCell(1, 2)], newer.GetRandomActivePath(1, 1, false));
    }

    [Theory]
    [MemberData(nameof(All))]
    public void A_destroyed_manager_no_longer_listens(string manager)
    {
        Start(manager);
        var figure = new Engine.Objects.SceneObject("figure").Transform;
        Manager.SceneObject.DestroyNow();
        Send("add_worker", figure, new { ori_id = 202 });
        Assert.Null(figure.Get<FigureCtl>());

        Start(manager);
        MsgManager.UnInit();            // as in a reload, which must not make the removal an error
        Manager.SceneObject.DestroyNow();
    }

    [Theory]
    [InlineData("NpcMgr")]
    [InlineData("NpcMgr_old")]
    public void Figures_are_teleported_held_and_kept_out_of_blocked_cells(string manager)
    {
        Start(manager);
        var figure = NewFigure();
        Send("worker_teleport", figure, new { grid = 303, move_end_face_grid = 7777 });
        var citizen = figure.Get<FigureCtl>()!;
        Assert.Equal(new GridCell(3, 3), citizen.m_current_grid);
        Send("worker_teleport_pos", figure, new { x = 1.2, z = 0.7 });
        Assert.Equal(new GridCell(2, 1), citizen.m_current_grid);

        var arrive = new Callback<int, int>((x, y) => Arrivals.Add($"{x},{y}"));
        foreach (var isBlocked in (bool[])[true, false])
        {
            Send("update_need_block_grid_info", null, new { grid_list = (int[])[508, 7777], need_block = isBlocked });
            Assert.Equal(isBlocked, Manager.LoadedGrid!.IsBlocked(new GridCell(5, 8)));
        }

        Send("citizen_teleport_run", figure, new { tele_grid = 502, grid = 508 }, arrive);
        Assert.Equal(new GridCell(5, 2), citizen.m_current_grid);
        Send("worker_keep_idle", figure, new { keep_idle_state = 1 });
        Frames(20, 0.1);
        Assert.Equal((new GridCell(5, 2), WalkState.Idle), (citizen.m_current_grid, citizen.State));
        Send("worker_keep_idle", figure, new { keep_idle_state = 0 });
        Send("worker_run", figure, new { grid = 508 }, arrive);
        Frames(30, 0.1);
        Assert.Equal(["5,8"], Arrivals);

        Send("worker_run", figure, new { grid = 502 }, arrive);
        Send("citizen_stop", figure, new { });
        Frames(30, 0.1);
        Assert.Equal((1, new GridCell(5, 8)), (Arrivals.Count, citizen.m_current_grid));
    }

    [Theory]
    [InlineData("NpcMgr_old")]
    [InlineData("CityPathFindMgr_old")]
    public void A_stroll_can_be_kept_to_a_rectangle(string manager)
    {
        Start(manager);
        LinkedList<PathBlockNode> stroll = ((dynamic)Manager).FindPath_Fast2(2, 2, new Client.Common.RectInt(6, 2, -4, 4), 200);
        Assert.Equal((4, 5, 5), (stroll.Count, stroll.Last!.Value.x, stroll.Last.Value.y));
    }

    [Fact]
    public void The_legacy_cache_forgets_a_route_when_a_cell_changes()
    {
        Start("NpcMgr_old");
        var manager = (NpcMgr_old)Manager;
        var request = Request(null, new { grid = 210, current_grid_x = 2, current_grid_y = 2 });
        manager.GenerateWalkPath(new(2, 2), new(2, 10), false)!.Clear();
        Assert.Equal(2, manager.GetWorkerRunToGridPath(request)!.Count);
        ZVUtil.UpdateNpcGridInfo([206], [0], []);
        Assert.DoesNotContain(manager.GenerateWalkPath(new(2, 2), new(2, 10), false)!, node => node is { X: 2, Y: 6 });
    }

    [Fact]
    public void Strolls_lead_out_of_a_house_except_in_the_oldest_manager()
    {
        Start();
        var manager = (NpcMgr)Manager;
        var stroll = manager.GetRandomActivePath(11, 5, false)!;
        Assert.Equal((new GridCell(11, 5), false, true),
            (stroll[0], manager.LoadedGrid!.CanWalk(stroll[1]), stroll.Skip(2).All(manager.LoadedGrid.CanWalk)));
        Assert.Equal(0, LeastAllocation(() => manager.GetRandomActivePath(3, 3, false)));
        Expect("NPCLoafException: Out Of Bound. 20 0");
        Assert.Null(manager.GetRandomActivePath(Side, 0, false));

        Start("CityPathFindMgr_old");
        Assert.Single(((CityPathFindMgr_old)Manager).GetRandomActivePath(11, 5, false)!);
        var chain = ((CityPathFindMgr_old)Manager).GetRandomActivePath(3, 3, false)!;
        Assert.All(chain.Skip(1), node => Assert.Equal(1, Math.Abs(node.x - node.parent!.x) + Math.Abs(node.y - node.parent.y)));
    }

    [Fact]
    public void An_update_without_cells_changes_nothing_though_scripts_encode_its_list_as_an_object()
    {
        Start("CityPathFindMgr");
        var before = Flags();
        Send("update_grid_info", null, new { grid_id_list = new { } });
        Assert.Equal(before, Flags());
    }
}
