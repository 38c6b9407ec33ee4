using Client.Common.Containers;

namespace ZorvGame;

/// <summary>The list of battle maps. Its rows outlive the registry: a later row of an id, or a reload, updates the row in place.</summary>
sealed class CsvMapCfg(Dictionary<int, MapListCsvInfo> rows) : RowTable<MapListCsvInfo>
{
    public static readonly Dictionary<int, MapListCsvInfo> m_dicMapInfo = [];

    public override int KeyWidth => 1;

    public static CsvMapCfg CreateCSV() => new(m_dicMapInfo);

    public MapListCsvInfo? GetMapInfoCSV(int mapId) => rows.Find(mapId);

    protected override MapListCsvInfo CreateRow(int rowIndex) => rows.GetOrCreate(m_csv.GetIntData(rowIndex, 0));

    protected override bool Add(MapListCsvInfo row) => true;
}
