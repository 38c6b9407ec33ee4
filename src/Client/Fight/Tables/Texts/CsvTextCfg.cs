namespace ZorvGame;

/// <summary>Texts by number and by string id.</summary>
sealed class CsvTextCfg() : KeyedTable<int, GameTextCsvInfo>(RepeatedKey.Replace)
{
    readonly Dictionary<string, GameTextCsvInfo> _byStringId = [];

    public Dictionary<int, GameTextCsvInfo> m_mapBuffInfo => Rows;

    public static CsvTextCfg CreateCSV() => new();

    public static string GetGameText(string stringId) => CsvMgr.Instance.GetCsv<CsvTextCfg>(eAllCSV.eAC_CsvTextCfg).GetData(stringId);

    public GameTextCsvInfo? GetGameTextInfoCSV(int textId) => Rows.Find(textId);

    /// <summary>The text of the first row with this string id, or the empty text.</summary>
    public string GetData(string stringId) => _byStringId.Find(stringId)?.text ?? "";

    public override void Clear()
    {
        base.Clear();
        _byStringId.Clear();
    }

    protected override void _Load()
    {
        base._Load();
        foreach (var row in Rows.Values) _byStringId.TryAdd(row.strid, row);
    }
}
