using Engine;

namespace Client.Tools.Editors.CityLayers;

/// <summary>One building of the saved layer.</summary>
sealed class BuildingData
{
    public int building_id { get; set; }

    /// <summary>The square id of its cell with the lowest x and y.</summary>
    public int grid_id { get; set; }

    public Coord size { get; set; } = new(1, 1);
    public bool repair { get; set; }

    /// <summary>Only the editor shows it.</summary>
    public Color color { get; set; } = Color.White;
}
