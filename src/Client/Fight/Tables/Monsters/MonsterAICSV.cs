namespace ZorvGame;

sealed class MonsterAICSV
{
    [Column(0)] public int ID;
    [Column(1)] public int RandMoveTime;                // the interval of random moves while idle
    [Column(2)] public int MoveDistance;
    [Column(3)] public int ScanInterval;
    [Column(4)] public int ScanEnemyDist;
    [Column(5)] public int ScanEnemyDist2;
    [Column(6)] public int ResetTargetDist;             // this far from its spawn point, the monster gives up and goes home
    [Column(7)] public bool IsEvade;
}
