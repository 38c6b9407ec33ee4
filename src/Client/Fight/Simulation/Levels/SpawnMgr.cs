namespace ZorvGame;

/// <summary>Brings a level's monsters onto the map.</summary>
sealed class SpawnMgr : ServerSingleton<SpawnMgr>;
