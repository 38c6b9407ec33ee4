namespace Client.Tools.Editors.Zones;

/// <summary>The size of the zone editor's hexagons: from the centre to a corner, and to an edge.</summary>
static class HexMetrics
{
    public const float outerRadius = 2, innerRadius = 1.7320508f;
}
