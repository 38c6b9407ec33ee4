namespace Client.WorldMap.Fog.Bricks;

/// <summary>One block of a pattern, as it is written.</summary>
sealed class BrickData
{
    public int type { get; set; }
    public int rotate { get; set; }

    /// <summary>The position inside the pattern, in blocks.</summary>
    public (int X, int Y) min { get; set; }
}
