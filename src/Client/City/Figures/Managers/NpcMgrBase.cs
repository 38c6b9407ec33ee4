using System.Collections;
using System.Numerics;
using Client.City.Figures.Records;
using Client.City.Paths;
using Client.Common;
using Client.Script;

namespace Client.City.Figures.Managers;

/// <summary>
/// The managers of the group "MainCityNpc". They take their grid as parallel lists, and also know closed areas and citizens.
/// </summary>
abstract class NpcMgrBase : WalkMgr
{
    const string SearchTiming = "GenerateWalkPath";

    protected override string Group => "MainCityNpc";

    protected override (string Action, Callback<Hashtable> Handler)[] Actions =>
    [
        .. base.Actions,
        ("action_worker_loaf_about", OnWorkerLoafAbout),
        ("action_worker_teleport_pos", WorkerTeleportToPos),
        ("action_worker_keep_idle", SetWorkerKeepIdle),
        ("action_update_need_block_grid_info", UpdateNeedBlockGridInfo),
        ("action_init_grid_basic_info_new", InitBasicGridInfoNew),
        ("action_citizen_stop", StopCitizenMove),
        ("action_citizen_teleport_run", CitizenTeloportRun),
        ("action_update_grid_info_by_area", UpdateGridInfoByArea),
        ("action_update_grid_info_by_build", UpdateGridInfoByBuild),
    ];

    protected override FigureCtl? RunnerOf(WalkRequest request) => request.Trans != null ? NeedFigure(request) : null;

    protected override void Search(GridCell from, GridCell to, bool ignoresDiagonals, List<GridCell> route)
    {
        ZVUtil.StatisticFuncTime(SearchTiming, isStart: true);
        base.Search(from, to, ignoresDiagonals, route);
        ZVUtil.StatisticFuncTime(SearchTiming, isStart: false);
    }

    // ---- the grid

    /// <summary>Takes the table that ZVUtil.InitGridBasicInfoNew sends.</summary>
    public void InitBasicGridInfoNew(Hashtable param)
    {
        var request = new WalkRequest(param);
        int[] ids = request.Entry<int[]>("grid_id_list"), columns = request.Entry<int[]>("x_list"), rows = request.Entry<int[]>("y_list");
        int[] canWalk = request.Entry<int[]>("can_walk_list"), needBlock = request.Entry<int[]>("need_block_list");
        float[] placesX = request.Entry<float[]>("pos_x_list"), placesZ = request.Entry<float[]>("pos_z_list");
        LoadGrid(Describe, (_, i) => (canWalk[i] == 0, needBlock[i] == 1));

        BasicNpcGridInfo Describe()
        {
            Array[] lists = [columns, rows, canWalk, needBlock, placesX, placesZ];
            if (lists.Any(list => list.Length != ids.Length)) throw new InvalidDataException("Its lists differ in length");
            var cells = ids.Select((id, i) => new SceneGrid
            {
                grid_id = id,
                x = columns[i],
                y = rows[i],
                position = new Vector3(placesX[i], 0, placesZ[i]),
            });
            return new BasicNpcGridInfo { size = request.Entry<int>("size"), grid_id_2_coord_list = [.. cells] };
        }
    }

    /// <summary>Opens the cells of an area.</summary>
    public void UpdateGridInfoByArea(Hashtable param) => SetBlocked(new WalkRequest(param).Entry<int[]>("area_gid_list"), false);

    /// <summary>Sets walls: a status of 0 makes one.</summary>
    public void UpdateGridInfoByBuild(Hashtable param)
    {
        var request = new WalkRequest(param);
        foreach (var (id, status) in request.Entry<int[]>("id_list").Zip(request.Entry<int[]>("status_list"))) SetWall(id, status == 0);
    }

    void UpdateNeedBlockGridInfo(Hashtable param)
    {
        var request = new WalkRequest(param);
        SetBlocked(request.GridList(), request.OptionalBool("need_block") ?? false);
    }

    void SetBlocked(IEnumerable<int> ids, bool isBlocked)
    {
        foreach (var id in ids)
            if (LoadedGrid?.Find(id) is { } point) Grid.SetBlocked(point.Cell, isBlocked);
    }

    // ---- figures

    protected override void AddWorker(Hashtable param)
    {
        base.AddWorker(param);
        if (param["path_trans"] != null) FigureOf(new WalkRequest(param))!.SetPathActive(false);
    }

    void WorkerTeleportToPos(Hashtable param)
    {
        var request = new WalkRequest(param);
        if (FigureOf(request) is { } figure) Teleport(figure, request, new Vector3(request.Float("x"), 0, request.Float("z")));
    }

    void SetWorkerKeepIdle(Hashtable param)
    {
        var request = new WalkRequest(param);
        FigureOf(request)?.KeepIdle(request.Int("keep_idle_state") == 1);
    }

    void StopCitizenMove(Hashtable param) => FigureOf(new WalkRequest(param))?.CitizenStop();

    /// <summary>Makes the figure a citizen, puts it on "tele_grid", and runs it like a worker.</summary>
    void CitizenTeloportRun(Hashtable param)
    {
        var request = new WalkRequest(param);
        if (RunnerOf(request) is not { } figure) return;
        figure.CitizenStart();
        if (TargetOf(request, "tele_grid") is not { } start) return;
        Teleport(figure, request, start.Pos);
        WorkerRunToGrid(param);
    }
}
