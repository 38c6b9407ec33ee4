namespace Client.WorldMap.Fog.Bricks;

/// <summary>The cells that are unlocked together.</summary>
sealed class GridXYData
{
    public int id { get; set; }
    public int[] xList { get; set; } = [];
    public int[] yList { get; set; } = [];
}
