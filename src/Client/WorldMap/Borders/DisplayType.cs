namespace Client.WorldMap.Borders;

/// <summary>
/// How a block's border shows. Only Occupied gets the solid line, Invalid is white, and Constructing is left out of the overview.
/// </summary>
enum DisplayType { Empty, Invalid, Occupied, Constructing }
