using Engine;

namespace Client.Tools.Editors.Zones;

/// <summary>One entry of the zone editor's palette. The name is an area's id for hexagons, and a kind of ground for squares.</summary>
sealed class ColorInfo
{
    public Color color { get; set; }
    public string colorName { get; set; } = "";
}
