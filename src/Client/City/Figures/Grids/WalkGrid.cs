using Client.City.Figures.Records;
using Client.City.Paths;
using Client.Diagnostics;

namespace Client.City.Figures.Grids;

/// <summary>
/// A manager's walk grid: the cells' records by id and by place, and the searches over them. A cell can be walked unless it is a wall
/// (terrain and buildings) or blocked (closed areas). A subclass holds these flags in its path finder.
/// </summary>
abstract class WalkGrid
{
    const int MostDraws = 99;

    readonly Dictionary<int, SceneGrid> grid_info_dict = [];
    readonly SceneGrid?[,] _records;
    readonly List<(GridCell Cell, bool IsWall, bool IsBlocked)> _opened = [];

    /// <summary>Throws an InvalidDataException for a bad description, before any shared state has changed.</summary>
    protected WalkGrid(BasicNpcGridInfo description)
    {
        if (description.size <= 0 || description.grid_id_2_coord_list.Count == 0)
            throw new InvalidDataException("It needs a size above 0 and at least one cell");
        grid_data = description;
        Size = description.size;
        _records = new SceneGrid[description.size, description.size];
        foreach (var (index, record) in description.grid_id_2_coord_list.Index())
        {
            if (record == null) throw new InvalidDataException($"Record {index} is null");
            if (!Contains(CellOf(record)))
                throw new InvalidDataException(
                    $"Record {index} (id {record.grid_id}) lies at ({record.x}, {record.y}), outside the square of {Size}");
            if (!grid_info_dict.TryAdd(record.grid_id, record))
                throw new InvalidDataException($"Record {index} repeats the id {record.grid_id}");
            _records[record.x, record.y] = record;
        }
        Wander = new WanderSearch(this);
    }

    public BasicNpcGridInfo grid_data { get; }
    public int Size { get; }
    public WanderSearch Wander { get; }

    public static GridCell CellOf(SceneGrid record) => new(record.x, record.y);

    public bool Contains(GridCell cell) => (uint)cell.x < (uint)Size && (uint)cell.y < (uint)Size;

    /// <summary>Whether the cell lies in the square and has a record.</summary>
    public bool IsNamed(GridCell cell) => Contains(cell) && _records[cell.x, cell.y] != null;

    /// <summary>The cell with this id, or null.</summary>
    public PathPoint? Find(int id) =>
        grid_info_dict.TryGetValue(id, out var record) ? new PathPoint(CellOf(record), record.position) : null;

    /// <summary>A cell without a record lies at the origin.</summary>
    public PathPoint PointOf(GridCell cell) => new(cell, IsNamed(cell) ? _records[cell.x, cell.y]!.position : default);

    /// <summary>Appends the points of these cells, and returns the list.</summary>
    public List<PathPoint> ConvertGrid2AllData(List<GridCell> cells, List<PathPoint> points)
    {
        foreach (var cell in cells) points.Add(PointOf(cell));
        return points;
    }

    /// <summary>A random cell that can be walked. If many draws find none, it is the first record's cell.</summary>
    public PathPoint FindWalkablePoint()
    {
        var records = grid_data.grid_id_2_coord_list;
        for (var draws = 0; draws < MostDraws; draws++)
        {
            var cell = CellOf(CityRandom.Pick(records));
            if (CanWalk(cell)) return PointOf(cell);
        }
        return PointOf(CellOf(records[0]));
    }

    // ---- walk flags

    public abstract bool IsWall(GridCell cell);
    public abstract bool IsBlocked(GridCell cell);
    public abstract void SetWall(GridCell cell, bool isWall);
    public abstract void SetBlocked(GridCell cell, bool isBlocked);

    /// <summary>False outside the square.</summary>
    public abstract bool CanWalk(GridCell cell);

    /// <summary>
    /// Clears both flags of these cells until RecoverChangedGridStatus. Returns their bounding box, or cell (0, 0) if there are none.
    /// </summary>
    public (GridCell Min, GridCell Max) ChangeGirdToCanWalkStatus(List<int> ids)
    {
        (GridCell Min, GridCell Max)? box = null;
        foreach (var id in ids)
        {
            if (Find(id) is not { Cell: var cell })
            {
                Debuger.LogError("格子越界, grid id: " + id);
                continue;
            }
            _opened.Add((cell, IsWall(cell), IsBlocked(cell)));
            SetWall(cell, false);
            SetBlocked(cell, false);
            var (min, max) = box ?? (cell, cell);
            box = (new GridCell(Math.Min(min.x, cell.x), Math.Min(min.y, cell.y)),
                new GridCell(Math.Max(max.x, cell.x), Math.Max(max.y, cell.y)));
        }
        return box ?? default;
    }

    public void RecoverChangedGridStatus()
    {
        // Backwards, so that the first backup of a cell that was listed twice is the one that stays.
        for (var i = _opened.Count - 1; i >= 0; i--)
        {
            SetWall(_opened[i].Cell, _opened[i].IsWall);
            SetBlocked(_opened[i].Cell, _opened[i].IsBlocked);
        }
        _opened.Clear();
    }

    // ---- routes

    /// <summary>Fills the empty list with a route. It stays empty if there is none.</summary>
    public abstract void FindRoute(GridCell from, GridCell to, bool ignoresDiagonals, List<GridCell> route);

    /// <summary>Reduces a route to the cells at which it turns.</summary>
    public abstract void Thin(List<GridCell> route);
}
