using System.Collections;
using System.Numerics;
using Client.City.Paths;
using Client.Common;
using SpatialEngine;

namespace Client.City.Figures.Managers;

/// <summary>The earlier form of NpcMgr. It answers the same messages, so only one of the two should listen.</summary>
sealed class NpcMgr_old : NpcMgrBase
{
    protected override WalkHabits Habits => WalkHabits.NpcMgr_old;

    /// <summary>A grid as JSON records is accepted and ignored.</summary>
    protected override (string Action, Callback<Hashtable> Handler)[] Actions =>
        [("action_init_grid_basic_info", static _ => { }), .. base.Actions];

    /// <summary>The unthinned route; null if there is none.</summary>
    public LinkedList<SpatialSearch<PathBlockNode, object?>.PathNode>? GenerateWalkPath(Vector2 start_node, Vector2 end_node,
        bool ignore_diagonal) =>
        Nodes?.GenerateWalkPath(GridCell.From(start_node), GridCell.From(end_node), ignore_diagonal);

    /// <summary>A wander walk from this cell; ignore_diagonal is not used.</summary>
    public LinkedList<PathBlockNode>? GetRandomActivePath(int x, int y, bool ignore_diagonal) => Nodes?.ChainOf(Stroll(new GridCell(x, y)));

    /// <summary>The same as GetRandomActivePath, since a search from a cell of the grid never fails.</summary>
    public LinkedList<PathBlockNode>? TryFindPath(int x, int y, bool ignore_diagonal) => GetRandomActivePath(x, y, ignore_diagonal);

    /// <summary>A wander walk with diagonal steps that keeps to a rectangle of cells.</summary>
    public LinkedList<PathBlockNode>? FindPath_Fast2(int startX, int startY, RectInt rect, int maxFindCount) =>
        Nodes?.StrollWithin(new GridCell(startX, startY), rect, maxFindCount, Habits.Roams);

    public string GetNpcAssetName(int type_id) => $"soldier-{type_id}";

    /// <summary>The cells of a run; null if there is no route.</summary>
    public LinkedList<PathBlockNode>? GetWorkerRunToGridPath(Hashtable param) => ChainForScript(param);
}
