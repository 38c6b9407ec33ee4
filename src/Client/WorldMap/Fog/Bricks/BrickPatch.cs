namespace Client.WorldMap.Fog.Bricks;

/// <summary>One place at which exploring a fogged cell replaces a condition pattern by a result pattern.</summary>
sealed class BrickPatch
{
    /// <summary>The shape of the explored cell's block, and the cell's position in that shape.</summary>
    public int type { get; set; }
    public int relativeIndex { get; set; }

    /// <summary>Added to every position of both patterns.</summary>
    public (int X, int Y) relativeOffset { get; set; }

    /// <summary>Further quarter turns of both patterns.</summary>
    public int relativeDir { get; set; }

    // Those of the BrickPatchInfo that lists the patch.
    internal BrickPattern condition { get; set; } = null!;
    internal BrickPattern result { get; set; } = null!;
}
