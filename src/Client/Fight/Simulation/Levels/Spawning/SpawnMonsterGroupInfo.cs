namespace ZorvGame;

/// <summary>A request for a spawn group. The serial number is that of the event list which asks for it.</summary>
readonly record struct SpawnMonsterGroupInfo(int SpawnId, int ShotId, int StageId, int SerialEventId);
