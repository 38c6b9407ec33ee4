/*
 * Finds impact types by id; of several rows with one id the lookup keeps the first, and the repeat
 * is not logged.
 */
namespace ZorvGame;

sealed class CsvStdImpactCfg() : ListedTable<int, CImpactBuffCsvInfo>(RepeatedKey.KeepFirst)
{
    public List<CImpactBuffCsvInfo> m_skillBuffCSV => AllRows;

    public static CsvStdImpactCfg CreateCSV() => new();

    /// <summary>The caster's model doesn't change the result.</summary>
    public CImpactBuffCsvInfo? GetImpactInfo(int impactId, int casterResId = 0) => Rows.Find(impactId);
}
