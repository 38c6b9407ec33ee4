using System.Collections;
using System.Numerics;
using Client.City.Paths;

namespace Client.City.Figures.Managers;

/// <summary>The manager of the city's workers, wanderers and citizens.</summary>
sealed class NpcMgr : NpcMgrBase
{
    protected override WalkHabits Habits => WalkHabits.NpcMgr;

    /// <summary>The unthinned route; empty if there is none. The next call refills the list.</summary>
    public List<Vector2> GenerateWalkPath(Vector2 start_node, Vector2 end_node, bool ignore_diagonal) =>
        CellsForScript(start_node, end_node, ignore_diagonal);

    /// <summary>A wander walk from this cell; ignore_diagonal is not used.</summary>
    public List<GridCell>? GetRandomActivePath(int x, int y, bool ignore_diagonal) => Stroll(new GridCell(x, y));

    /// <summary>
    /// The points of a run as (cell x, cell y, place x, place z); empty if there is no route. The next call refills the list.
    /// </summary>
    public List<Vector4>? GetWorkerRunToGridPath(Hashtable param) => PointsForScript(param);

    public override void RemoveNpcCtl(Hashtable param)
    {
        FigureOf(new WalkRequest(param))?.UnInit();
        base.RemoveNpcCtl(param);
    }
}
