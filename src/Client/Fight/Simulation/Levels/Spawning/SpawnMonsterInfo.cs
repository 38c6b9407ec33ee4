namespace ZorvGame;

/// <summary>What the level knows about a monster that it spawns. All zero for a monster that comes from elsewhere.</summary>
record struct SpawnMonsterInfo(int SpawnId = 0, int StageId = 0, int ShotId = 0, bool IsSummon = false, bool CanFocus = false,
    bool PauseAi = false);
