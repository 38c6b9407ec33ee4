using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>Which monster an expedition creates, and how strong it is.</summary>
sealed class ExpeditionMapStrengthData
{
    [Column(0)] public int MapID;                       // the expedition's strength id, or the map's id if it set none
    [Column(1)] public int WaveID;
    [Column(2)] public int PosID;
    [Column(3, Names = eAC_ExpeditionMonster)] public int MonsterID;
    [Column(4)] public int Attack;
    [Column(5)] public int Defence;
    [Column(6)] public int HP;
    [Column(7)] public int BattleLV;
    [Column(8)] public int PatrolID;
    [Column(9)] public int SpawnID;
    [Column(10)] public int SpawnCount;
    [Column(11)] public int SpawnDelay;
    [Column(12)] public int SpawnInterval;
    [Column(13)] public bool IsSingle;
    [Column(14)] public int SpawnArea;                  // the radius of the random placement
    [Column(15)] public bool IsPauseAi;
    public int GUID;                                    // the row's index in its table

    /// <summary>A copy of a monster row with this row's strength.</summary>
    public MonsterCSV ApplyTo(MonsterCSV row)
    {
        var monster = row.Clone();
        monster.Attack = Attack;
        monster.Defence = Defence;
        monster.lMaxHp = HP;
        monster.PatrolId = PatrolID;
        return monster;
    }
}
