namespace ZorvGame;

/// <summary>Plays a level's shots, its waves, one after the other.</summary>
sealed class GameShotMgr : ServerSingleton<GameShotMgr>;
