/*
 * Builds a monster from a strength row, whether it stands on the map from the start, is spawned
 * singly or comes from a group. The public methods differ only in the map id and spawn record they
 * pass to Create, which joins the monster's row with its place on the map.
 */
namespace ZorvGame;

/// <summary>Makes monsters from rows of the expedition's strength table. Null, with an error, for an unknown monster.</summary>
static class ExpeditionMonsterFactory
{
    public static CMonster? CreateMonsterWithMapStrengthData(ExpeditionMapStrengthData strength, long? mapId) =>
        Create(strength, mapId, default);

    public static CMonster? CreateMonsterWithMapStrengthData(ExpeditionMapStrengthData strength, SpawnMonsterInfo info) =>
        Create(strength, null, info);

    /// <summary>
    /// The group must come from InitWithExpeditionMapStrengthData, which sets the row; the group's
    /// own RefreshPos plays no part.
    /// </summary>
    public static CMonster? CreateMonsterWithSpawnGroup(SpawnGroup group) =>
        Create(group.expeditionMapStrengthData!, null, group.MonsterInfo);

    static CMonster? Create(ExpeditionMapStrengthData strength, long? mapId, SpawnMonsterInfo info)
    {
        if (CMapMgr.Get(mapId) is not { } map || ExpeditionConfigHelper.GenMonsterCSV(strength) is not { } row) return null;
        var place = ExpeditionConfigHelper.GetExpeditionTransInfo(strength, map);
        // Without a place row the monster stands at the zero point, facing 0.
        var pos = CMap.WorldPosToLogic(place?.Position ?? default);
        if (strength.SpawnArea > 0) map.findRandomPos(ref pos, strength.SpawnArea);
        var monster = map.CreateMonster(row.ID, pos, (int)(place?.Direction ?? 0), row.BornAction, null, row.Length, row.Width, info,
            strength.WaveID, row);
        monster?.m_BattleLV = strength.BattleLV;
        return monster;
    }
}
