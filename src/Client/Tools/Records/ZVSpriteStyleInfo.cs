/*
 * Holds a sprite's look as plain settable data, without logic or checks; a new object is of type
 * Simple, the enum's first value.
 */
namespace Client.Tools.Records;

/// <summary>The look of one of the older kit's sprites.</summary>
sealed class ZVSpriteStyleInfo
{
    public enum SpriteType { Simple, Sliced, Tiled, Filled, Advanced, Axial2, Focus, AlphaGradient, AlphaGradientInvert }

    public string spriteName { get; set; } = "";
    public SpriteType type { get; set; }
    public string advancedParam { get; set; } = "";
    public int left { get; set; }
    public int right { get; set; }
    public int top { get; set; }
    public int bottom { get; set; }
    public string belong_type { get; set; } = "";
    public bool isNew { get; set; }
    public int tileGrid { get; set; }
    /// <summary>
    /// Each object gets an array of its own, so changing one border leaves the others alone.
    /// </summary>
    public int[] border { get; set; } = [-1, -1, -1, -1];
}
