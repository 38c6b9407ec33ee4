namespace Client.Story.Building;

/// <summary>The state of a cell, which is also the number of its quarter of the grid's texture.</summary>
enum CellType : byte
{
    CantBuild,
    CanBuild,

    /// <summary>Free, and under the building that is being placed.</summary>
    Valid,

    /// <summary>Occupied and under the building that is being placed, or occupied twice in editor mode.</summary>
    Invalid,
}
