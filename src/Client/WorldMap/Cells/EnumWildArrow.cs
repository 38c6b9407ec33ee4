namespace Client.WorldMap.Cells;

/// <summary>Where a cell lies on the border of a hive. The cells are diamonds, so a corner cell such as Left shows two edges.</summary>
enum EnumWildArrow { None, Left, Right, Top, Bottom, TopLeft, TopRight, BottomLeft, BottomRight }
