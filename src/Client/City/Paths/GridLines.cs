namespace Client.City.Paths;

/// <summary>Straight lines over a grid, for all path finders. Nothing here allocates, except for growing the caller's list.</summary>
static class GridLines
{
    /// <summary>
    /// Follows the Bresenham line and returns whether all of its cells can be walked. It takes diagonal steps, also past corners.
    /// </summary>
    /// <param name="cells">Gets the cells up to the first blocked one, which is left out.</param>
    public static bool Probe<TTest>(in TTest grid, GridCell from, GridCell to, List<GridCell> cells) where TTest : struct, IWalkTest
    {
        int width = Math.Abs(to.x - from.x), height = Math.Abs(to.y - from.y), stepX = Math.Sign(to.x - from.x),
            stepY = Math.Sign(to.y - from.y);
        var alongX = width > height;
        var (longer, shorter) = alongX ? (width, height) : (height, width);
        var (x, y) = from;
        for (int left = longer, error = 0; left >= 0; left--)
        {
            if (!grid.CanWalk(x, y)) return false;
            cells.Add(new GridCell(x, y));
            error += shorter;
            var stepsAside = 2 * error >= longer;
            if (stepsAside) error -= longer;
            if (alongX || stepsAside) x += stepX;
            if (!alongX || stepsAside) y += stepY;
        }
        return true;
    }

    /// <summary>
    /// Walks every cell that the line between two cells' centres crosses, and returns true if one is blocked. The first cell isn't tested,
    /// and the grid's outer ring counts as blocked.
    /// </summary>
    public static bool Linecast<TTest>(in TTest grid, GridCell from, GridCell to) where TTest : struct, IWalkTest
    {
        long width = Math.Abs(to.x - from.x), height = Math.Abs(to.y - from.y);
        int stepX = Math.Sign(to.x - from.x), stepY = Math.Sign(to.y - from.y);
        var (x, y) = from;
        // The error is positive when the line leaves the cell through its side in x, and 0 when it leaves through the corner.
        for (var error = width - height; x != to.x || y != to.y;)
        {
            var movesX = error >= 0;
            var movesY = error <= 0;
            if (movesX)
            {
                x += stepX;
                error -= 2 * height;
            }
            if (movesY)
            {
                y += stepY;
                error += 2 * width;
            }
            if (x <= 0 || y <= 0 || x >= grid.Width - 1 || y >= grid.Height - 1 || !grid.CanWalk(x, y)) return true;
        }
        return false;
    }

    /// <summary>
    /// The index of the next point that thinning keeps after `from`: a far one that can be seen from there, found by doubling and then
    /// halving the distance. After the last point it returns the path's length.
    /// </summary>
    public static int NextKept<TTest>(in TTest grid, List<GridCell> path, int from) where TTest : struct, IWalkTest
    {
        int seen = 1, hidden = 2;
        while (from + hidden < path.Count && !Linecast(grid, path[from], path[from + hidden])) (seen, hidden) = (hidden, 2 * hidden);
        hidden = Math.Min(hidden, path.Count - from);
        while (seen + 1 < hidden)
        {
            var middle = (seen + hidden) / 2;
            if (Linecast(grid, path[from], path[from + middle])) hidden = middle;
            else seen = middle;
        }
        return from + seen;
    }
}
