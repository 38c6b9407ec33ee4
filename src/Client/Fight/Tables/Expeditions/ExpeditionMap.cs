/*
 * Keeps the places where expedition monsters can stand, indexed by map id and then position id;
 * repeated pairs go through RepeatedKey.Fail.
 */
namespace ZorvGame;

sealed class ExpeditionMap : TwoKeyTable<ExpeditionMapData, ExpeditionMapData>
{
    public Dictionary<int, Dictionary<int, ExpeditionMapData>> m_dicData => Entries;

    public static ExpeditionMap CreateCSV() => new();

    public ExpeditionMapData? GetData(int mapId, int posId) => Find(mapId, posId);

    protected override bool Add(ExpeditionMapData row) => Insert(row.MapID, row.PosID, row, RepeatedKey.Fail);
}
