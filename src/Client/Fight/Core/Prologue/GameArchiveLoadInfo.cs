namespace ZorvGame;

/// <summary>The payload of the event StartArchive.</summary>
sealed record GameArchiveLoadInfo(int MapId, int TimelineId, bool ContainFight);
