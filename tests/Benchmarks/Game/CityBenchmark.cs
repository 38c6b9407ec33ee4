/*
 * Measures path searches and walking figures on one shared grid of houses. RunSearches gives
 * CBHAStar and PlainAStar the same pairs of free cells; RunWanderers loads the grid into the city
 * code, spawns figures by message and times frames in which some of them show their path as a
 * line. Cells are numbered by x + y * Side throughout.
 */
using System.Collections;
using Benchmarks.Measuring;
using Client.App;
using Client.City;
using Client.City.Figures;
using Client.City.Figures.Managers;
using Client.City.Paths;
using Client.Script;
using Client.WorldMap;
using Engine;
using Engine.Drawing;
using Engine.Drawing.Lines;
using Engine.Frames;
using Engine.Objects;
using ZorvGame;

namespace Benchmarks.Game;

/// <summary>Searches and wanderers on a grid of 150 by 150, a quarter of which is covered by houses.</summary>
static class CityBenchmark
{
    const int Side = 150;

    /// <summary>
    /// The fixed seed repeats the same houses on each start. This field must stay above s_walls,
    /// because static fields are initialised in the order of the text and Houses draws from it.
    /// </summary>
    static readonly Random s_random = new(1);
    static readonly bool[] s_walls = Houses();

    public static void RunSearches()
    {
        var finder = new CBHAStar(Side, Side);
        for (var i = 0; i < s_walls.Length; i++) finder.SetIsWall(i % Side, i / Side, s_walls[i]);
        // Drawn before the timing, so both finders get the same pairs. Nothing checks that a
        // target can be reached, so a search may also end without a route.
        var pairs = Enumerable.Range(0, 1000).Select(_ => (From: FreeCell(), To: FreeCell())).ToArray();
        var plain = new PlainAStar();
        var route = new List<GridCell>();
        Ratio.PrintMainThread("1,000 searches, against a plain A* on .NET's priority queue",
            () =>
            {
                foreach (var (from, to) in pairs)
                {
                    route.Clear();
                    finder.FindPath(from, to, route, int.MaxValue, false);
                }
            },
            () =>
            {
                foreach (var (from, to) in pairs) plain.Find(from, to, route);
            });
    }

    public static void RunWanderers()
    {
        Host.Start(new HostOptions());
        CityRandom.Seed(1);
        var people = new SceneObject("people");
        // The listener has to be there before the broadcasts below, since the loop fetches an
        // NpcCtl from every fourth figure straight after its message.
        people.Add<NpcMgr>().AddListener();
        int[] ids = [.. Enumerable.Range(0, s_walls.Length)];
        // Parallel arrays with one entry for each cell: number, column, row, centre and whether it
        // is free. Cells are half a unit wide, so cell 151, in column 1 and row 1, has its centre
        // at (0.75, 0.75).
        ZVUtil.InitGridBasicInfoNew(Side, ids, [.. ids.Select(i => i % Side)], [.. ids.Select(i => i / Side)],
            [.. ids.Select(i => i % Side / 2f + 0.25f)],
            [.. ids.Select(i => i / Side / 2f + 0.25f)], [.. s_walls.Select(isWall => isWall ? 0 : 1)], new int[ids.Length]);
        var withLines = new List<NpcCtl>();
        for (var i = 0; i < 200; i++)
        {
            var figure = new SceneObject("figure", people.Transform).Transform;
            var values = $$"""{"ori_id":{{s_random.Next(ids.Length)}},"speed":1,"ignore_diagonal":0,"standby_interval":0}""";
            MsgManager.Broadcast("MainCityNpc:action_add_random_npc", new Hashtable { ["trans"] = figure, ["str"] = values });
            if (i % 4 == 0) withLines.Add(figure.Get<NpcCtl>()!);
        }
        var lines = withLines.ConvertAll(_ => NewLine());
        foreach (var (figure, line) in withLines.Zip(lines)) figure.SetPathComponent(line);

        FrameTime.Print("a frame of 200 wanderers, 50 with lines, against a frame at 60 a second", FrameTime.Measure(() =>
        {
            // A line goes with the end of its walk, so it is shown again for the next.
            for (var i = 0; i < lines.Count; i++)
            {
                // A line still on show is left alone, and a figure that isn't walking has to wait
                // for a later frame.
                if (lines[i].SceneObject.Active || withLines[i].State != WalkState.Walk) continue;
                withLines[i].SetPathActive(true);
                withLines[i].SetPath();
            }
            Clock.Advance(1.0 / 60);
            Host.RunFrame();
        }), 1000.0 / 60);
        Console.WriteLine(
            $"At the end {withLines.Count(figure => figure.State == WalkState.Walk)} of the 50 were walking, "
                + $"after {Clock.Time:0} s of game time");
        Host.Stop();
    }

    static RTSBattlePath NewLine()
    {
        var line = new SceneObject("line");
        foreach (var marker in (string[])["start_point", "end_point"]) new SceneObject(marker, line.Transform).Add<SpriteRenderer>();
        line.Add<LineRenderer>();
        line.Add<TextureOffsetAnimation>();
        var path = line.Add<RTSBattlePath>();
        path.SetStartEndPointVisible(true);
        path.Hide();
        return path;
    }

    /// <summary>
    /// Houses may overlap, so the covered cells are counted anew instead of adding up areas. The
    /// loop ends at 5,625 of 22,500 cells or slightly above, as one house covers at most 11 by 11.
    /// The upper bounds of x and y are exclusive, so the last column and row stay free.
    /// </summary>
    static bool[] Houses()
    {
        var walls = new bool[Side * Side];
        while (walls.Count(isWall => isWall) < walls.Length / 4)
        {
            int width = s_random.Next(4, 12), depth = s_random.Next(4, 12), x = s_random.Next(Side - width),
                y = s_random.Next(Side - depth);
            for (var row = y; row < y + depth; row++) walls.AsSpan(row * Side + x, width).Fill(true);
        }
        return walls;
    }

    /// <summary>
    /// Draws until it meets a free cell. With about a quarter covered, that takes 4/3 draws on
    /// average; a grid without free cells would never return.
    /// </summary>
    static GridCell FreeCell()
    {
        while (true)
            if (s_random.Next(s_walls.Length) is var index && !s_walls[index]) return new GridCell(index % Side, index / Side);
    }

    /// <summary>The same costs, weight and neighbours as CBHAStar. A cheaper route queues its cell again.</summary>
    sealed class PlainAStar
    {
        static readonly (int X, int Y)[] s_ways = [(1, 0), (0, 1), (-1, 0), (0, -1), (1, 1), (-1, 1), (-1, -1), (1, -1)];

        /// <summary>
        /// Opened and closed hold the number of the search that last touched a cell, so nothing is
        /// cleared between searches. Costs and parents mean something only where opened equals the
        /// current number.
        /// </summary>
        readonly int[] _costs = new int[Side * Side], _parents = new int[Side * Side], _opened = new int[Side * Side],
            _closed = new int[Side * Side];
        readonly PriorityQueue<int, int> _open = new();
        int _search;

        public void Find(GridCell from, GridCell to, List<GridCell> route)
        {
            int start = from.x + from.y * Side, target = to.x + to.y * Side;
            route.Clear();
            _open.Clear();
            // Counting from 1 keeps the zeros of new arrays from passing for a visited cell.
            _opened[start] = ++_search;
            _costs[start] = 0;
            _open.Enqueue(start, 0);
            while (_open.TryDequeue(out var cell, out _) && cell != target)
            {
                // A cell can be queued several times, since the queue can't lower a priority. The
                // cheapest entry comes out first, and the later ones are dropped here.
                if (_closed[cell] == _search) continue;
                _closed[cell] = _search;
                int x = cell % Side, y = cell / Side;
                foreach (var (dx, dy) in s_ways)
                {
                    var isDiagonal = dx != 0 && dy != 0;
                    // A diagonal step needs both cells beside it free, so a route never cuts the
                    // corner of a house. This check also keeps next within the arrays.
                    if (!IsFree(x + dx, y + dy) || isDiagonal && !(IsFree(x + dx, y) && IsFree(x, y + dy))) continue;
                    int next = cell + dx + dy * Side, cost = _costs[cell] + (isDiagonal ? 14 : 10);
                    if (_closed[next] == _search || _opened[next] == _search && cost >= _costs[next]) continue;
                    _opened[next] = _search;
                    _costs[next] = cost;
                    _parents[next] = cell;
                    // The estimate is 40 for each cell of distance along the axes, though a
                    // straight step costs 10. It overestimates, which favours speed over the
                    // shortest route. With a cost of 14 and a target 2 columns and 1 row away, the
                    // priority is 14 + 40 * 3 = 134.
                    _open.Enqueue(next, cost + 40 * (Math.Abs(to.x - x - dx) + Math.Abs(to.y - y - dy)));
                }
            }
            // Follows the parents back from the target, so the reversed route leaves out the start
            // and ends with the target. It stays empty if the target was never opened or is the
            // start itself.
            for (var cell = target; _opened[target] == _search && cell != start; cell = _parents[cell])
                route.Add(new GridCell(cell % Side, cell / Side));
            route.Reverse();
        }

        /// <summary>
        /// As an unsigned number, -1 becomes larger than any side, so one comparison covers both
        /// ends. The range must be tested before the array is read.
        /// </summary>
        static bool IsFree(int x, int y) => (uint)x < Side && (uint)y < Side && !s_walls[x + y * Side];
    }
}
