namespace ZorvGame;

/// <summary>The behaviour objects that table rows name by their logic id.</summary>
sealed class CLogicMgr : ServerSingleton<CLogicMgr>;
