namespace Packer.Maps;

/// <summary>A cell's byte in the land data. The script world/cells.lua goes by these numbers.</summary>
enum LandKind : byte { Bare, Meadow, Wood, PineWood, Rocks, Mountain }
