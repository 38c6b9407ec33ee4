using Engine;

namespace Client.Tools.Editors.Zones;

/// <summary>A stored grid. It lists only the cells that aren't plain.</summary>
sealed class HexGridData
{
    /// <summary>The state of one cell. Only squares have numbers.</summary>
    public readonly record struct GridData(HexCoordinates pos, Color color, string number = "");

    public required int width { get; init; }
    public required int height { get; init; }
    public required List<GridData> dataList { get; init; }
}
