namespace Client.Tools.Editors.CityLayers;

/// <summary>The saved layer of areas: the palette, and the hexagons that lie in an area.</summary>
sealed class SubAreaData
{
    /// <param name="pos_id">The hexagon's id.</param>
    public readonly record struct Cell(int pos_id, int sub_area_id);

    public required SubAreaConfig[] config_list { get; init; }
    public required Cell[] cell_list { get; init; }
}
