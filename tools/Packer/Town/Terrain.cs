namespace Packer.Town;

/// <summary>What a cell of the town's map is covered by. Only grass and road can be walked.</summary>
enum Terrain { Grass, Road, Water, Tree, Rock }
