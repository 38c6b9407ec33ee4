using System.Collections;
using System.Numerics;
using Client.City.Paths;
using Client.Common;
using SpatialEngine;

namespace Client.City.Figures.Managers;

/// <summary>The earlier form of CityPathFindMgr. It answers the same messages, so only one of the two should listen.</summary>
sealed class CityPathFindMgr_old : PathFindMgrBase
{
    protected override WalkHabits Habits => WalkHabits.CityPathFindMgr_old;

    protected override (string Action, Callback<Hashtable> Handler)[] Actions =>
        [.. base.Actions, ("action_worker_loaf_about", OnWorkerLoafAbout)];

    /// <summary>The unthinned route; null if there is none.</summary>
    public LinkedList<SpatialSearch<PathBlockNode, object?>.PathNode>? GenerateWalkPath(Vector2 start_node, Vector2 end_node,
        bool ignore_diagonal) =>
        Nodes?.GenerateWalkPath(GridCell.From(start_node), GridCell.From(end_node), ignore_diagonal);

    /// <summary>A wander walk from this cell; ignore_diagonal is not used.</summary>
    public LinkedList<PathBlockNode>? GetRandomActivePath(int x, int y, bool ignore_diagonal) => Nodes?.ChainOf(Stroll(new GridCell(x, y)));

    /// <summary>A wander walk with diagonal steps that keeps to a rectangle of cells.</summary>
    public LinkedList<PathBlockNode>? FindPath_Fast2(int startX, int startY, RectInt rect, int maxFindCount) =>
        Nodes?.StrollWithin(new GridCell(startX, startY), rect, maxFindCount, Habits.Roams);

    public string GetNpcAssetName(int type_id) => $"soldier-{type_id}";

    /// <summary>The cells of a run; null if there is no route.</summary>
    public LinkedList<PathBlockNode>? GetWorkerRunToGridPath(Hashtable param) => ChainForScript(param);
}
