/*
 * Parses the sixty level cells of a row by hand, since they fill one dictionary and not one field
 * each. Layout adds their columns to those that PassLevelData declares, and CreateRow reads them
 * by column number.
 */
namespace ZorvGame;

/// <summary>The difficulty of field battles. Column k, named Level1 to Level60, holds "health|attack|defence" for level k.</summary>
sealed class CsvPassLevelCfg() : KeyedTable<int, PassLevelData>(RepeatedKey.LogAndStop("CsvPassLevelCfg表中有重复字段:{0}"))
{
    const int LastLevel = 60;

    public Dictionary<int, PassLevelData> m_dicData => Rows;

    /// <summary>
    /// Built on first use and then kept, so the sixty columns are made once per table.
    /// </summary>
    public override RowLayout Layout =>
        field ??= new RowLayout([.. base.Layout.Columns, .. Enumerable.Range(1, LastLevel).Select(LevelColumn)]);

    public static CsvPassLevelCfg CreateCSV() => new();

    public PassLevelData? GetData(int index) => Rows.Find(index);

    protected override PassLevelData CreateRow(int rowIndex)
    {
        var row = new PassLevelData();
        for (var level = 1; level <= LastLevel; level++)
        {
            // The level doubles as the column number, because column 0 holds the index and Level1
            // starts at column 1.
            var cell = m_csv.GetData(rowIndex, level);
            // "1.5|2|1" gives health 1.5, attack 2 and defence 1. An empty cell is skipped
            // silently; another number of parts is logged, and that level gets no entry.
            if (CellText.Parts(cell, '|', CellText.ToFloat) is [var health, var attack, var defence])
                row.dicPassLevel[level] = new PassLevel { MaxHp = health, Attack = attack, Deffence = defence };
            else if (cell != "")
                TableLog.Error(
                    $"CsvPassLevelCfg: level {level} of index {m_csv.GetData(rowIndex, 0)} is '{cell}', but needs three parts: "
                        + "health|attack|defence");
        }
        return row;
    }

    static Column LevelColumn(int level) => new(level, $"Level{level}", new CellShape(typeof(float), '|', 3), new ColumnAttribute(level));
}
