using Engine.Objects;

namespace Client.WorldMap.Fog.Bricks;

/// <summary>An asset with the unlock sets of a block fog.</summary>
sealed class WorldMapFogData : Asset
{
    public List<GridXYData> list { get; set; } = [];
}
