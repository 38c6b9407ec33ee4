using Client.Common.Containers;

namespace ZorvGame;

/// <summary>
/// A row with a spawn id is a spawn group; one with only a position is a placed monster; one with neither overrides a monster's numbers.
/// </summary>
sealed class ExpeditionMapStrength : GroupedTable<ExpeditionMapStrengthData>
{
    /// <summary>The placed monsters.</summary>
    public Dictionary<int, List<ExpeditionMapStrengthData>> m_dicData => Groups;
    public Dictionary<int, Dictionary<int, ExpeditionMapStrengthData>> m_SpawnData { get; } = [];
    public Dictionary<int, Dictionary<int, ExpeditionMapStrengthData>> m_overWriteData { get; } = [];

    protected override int FailingColumn => Layout.Find(nameof(ExpeditionMapStrengthData.SpawnID))!.Index;

    public static ExpeditionMapStrength CreateCSV() => new();

    public List<ExpeditionMapStrengthData>? GetData(int strengthId) => Groups.Find(strengthId);

    public ExpeditionMapStrengthData? GetSpawnData(int strengthId, int spawnId) => m_SpawnData.Find(strengthId).Find(spawnId);

    public ExpeditionMapStrengthData? GetOverWriteMonsterCSV(int strengthId, int monsterId) =>
        m_overWriteData.Find(strengthId).Find(monsterId);

    /// <summary>A new monster row with this row's strength. Logs an error and gives null if the monster is unknown.</summary>
    public MonsterCSV? GenMonsterCSV(ExpeditionMapStrengthData strength)
    {
        if (CsvMgr.Instance.GetCsv<ExpeditionMonster>(eAllCSV.eAC_ExpeditionMonster).GetMonsterCSV(strength.MonsterID) is not { } monster)
        {
            TableLog.Error($"Expedition strength {strength.MapID} names the monster {strength.MonsterID}, which ExpeditionMonster lacks");
            return null;
        }
        return strength.ApplyTo(monster);
    }

    public override void Clear()
    {
        base.Clear();
        m_SpawnData.Clear();
        m_overWriteData.Clear();
    }

    protected override ExpeditionMapStrengthData CreateRow(int rowIndex) => new() { GUID = rowIndex };

    protected override bool Add(ExpeditionMapStrengthData row)
    {
        if (row.SpawnID >= 1) return RepeatedKey.Fail.Insert(m_SpawnData.GetOrCreate(row.MapID), row.SpawnID, row);
        if (row.PosID != 0) return base.Add(row);
        return RepeatedKey.KeepFirst.Insert(m_overWriteData.GetOrCreate(row.MapID), row.MonsterID, row);
    }
}
