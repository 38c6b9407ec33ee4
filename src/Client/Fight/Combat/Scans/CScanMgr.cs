namespace ZorvGame;

/// <summary>The scans that find creatures within a shape.</summary>
sealed class CScanMgr : ServerSingleton<CScanMgr>;
