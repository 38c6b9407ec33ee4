using System.Numerics;

namespace Client.City.Figures.Records;

/// <summary>One cell of a walk grid, as scripts describe it.</summary>
sealed class SceneGrid
{
    /// <summary>Chosen by scripts, and unique within the grid. Nothing is computed from it.</summary>
    public int grid_id;
    public int x, y;

    /// <summary>0 makes the cell a wall.</summary>
    public int can_walk;

    /// <summary>Where a figure stands on the cell, in the space of the figures' parent.</summary>
    public Vector3 position;
}
