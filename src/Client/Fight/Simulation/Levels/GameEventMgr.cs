namespace ZorvGame;

/// <summary>Runs the events of a level.</summary>
sealed class GameEventMgr : ServerSingleton<GameEventMgr>;
