using Client.City.Figures.Records;
using Client.City.Paths;
using ZorvGame;

namespace Client.City.Figures.Grids;

/// <summary>
/// The walk grid of NpcMgr and CityPathFindMgr. Its flags are those that all CBHAStar finders share, so the grid that was loaded
/// last decides them for both managers.
/// </summary>
sealed class FlagGrid(BasicNpcGridInfo description) : WalkGrid(description)
{
    const int SearchLimit = 1_000_000;

    CBHAStar? _finder;

    /// <summary>Made at first use, and so only for a description that has passed its checks: a new finder wipes the shared flags.</summary>
    CBHAStar m_path_finders => _finder ??= new CBHAStar(Size, Size);

    public override bool IsWall(GridCell cell) => m_path_finders.IsWall(cell.x, cell.y);
    public override bool IsBlocked(GridCell cell) => m_path_finders.IsBlock(cell.x, cell.y);
    public override void SetWall(GridCell cell, bool isWall) => m_path_finders.SetIsWall(cell.x, cell.y, isWall);
    public override void SetBlocked(GridCell cell, bool isBlocked) => m_path_finders.SetIsBlock(cell.x, cell.y, isBlocked);
    public override bool CanWalk(GridCell cell) => Contains(cell) && m_path_finders.CanWalk(cell.x, cell.y);

    public override void FindRoute(GridCell from, GridCell to, bool ignoresDiagonals, List<GridCell> route) =>
        m_path_finders.FindPath(from, to, route, SearchLimit, ignoresDiagonals);

    public override void Thin(List<GridCell> route)
    {
        var kept = m_path_finders.LinearizePath(route);
        route.Clear();
        route.AddRange(kept);
    }
}
