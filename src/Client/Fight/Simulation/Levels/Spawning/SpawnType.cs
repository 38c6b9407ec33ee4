namespace ZorvGame;

/// <summary>What a spawner row makes. Only police cars are spawned differently from the rest.</summary>
enum SpawnType { Monster, PoliceCar, OilDrum, TreasureChest }
