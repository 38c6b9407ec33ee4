using static ZorvGame.eAllCSV;

namespace ZorvGame;

/// <summary>Looks up the rows of the expedition tables. A missing row gives null.</summary>
static class ExpeditionConfigHelper
{
    static ExpeditionMapStrength? Strengths => CsvMgr.Instance.GetCsv<ExpeditionMapStrength>(eAC_ExpeditionMapStrength);

    public static MonsterCSV? GenMonsterCSV(ExpeditionMapStrengthData strength) => Strengths?.GenMonsterCSV(strength);

    /// <summary>The monsters that stand on the map from the start.</summary>
    public static List<ExpeditionMapStrengthData>? GetExpeditionStrengthData(int strengthId) => Strengths?.GetData(strengthId);

    public static ExpeditionMapStrengthData? GetExpeditionOverwriteStrengthData(int strengthId, int monsterId) =>
        Strengths?.GetOverWriteMonsterCSV(strengthId, monsterId);

    public static ExpeditionMapData? GetExpeditionTransInfo(ExpeditionMapStrengthData strength, CMap map) =>
        CsvMgr.Instance.GetCsv<ExpeditionMap>(eAC_ExpeditionMap)?.GetData(map.m_sceneId, strength.PosID);

    public static ExpeditionBattleLVRatioData? GetRatio(int battleLevel) =>
        CsvMgr.Instance.GetCsv<ExpeditionBattleLVRatio>(eAC_ExpeditionBattleLVRatio)?.GetData(battleLevel);

    /// <summary>The row of a spawn group. Logs an error if there is none.</summary>
    public static ExpeditionMapStrengthData? GetSpawnData(int strengthId, int spawnId)
    {
        var row = Strengths?.GetSpawnData(strengthId, spawnId);
        if (row == null) Debuger.LogError("GameEvent", "远征关卡{0}找不到刷怪组{1}!", strengthId, spawnId);
        return row;
    }
}
