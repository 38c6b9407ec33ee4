using Engine;
using Packer.Fight;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight;

/// <summary>Fills a fresh table registry for a test.</summary>
static class FightTables
{
    /// <summary>
    /// Each table is given as its class name and a source text, as in content/fight/tables: a line of column names, then rows.
    /// A table may be given several times, with different columns. References between tables are not checked.
    /// </summary>
    public static void Load(params (string Table, string Source)[] tables) =>
        Fill(TableContainer.Make(tables.Select(table => new SourceFile(table.Table + ".csv", table.Source)), checkReferences: false));

    /// <summary>Loads the sample game's tables.</summary>
    public static void LoadSample() => Fill(TableContainer.Make(Path.Combine(Folders.Content, TableContainer.Folder)));

    /// <summary>The registry's table of this class.</summary>
    public static T Get<T>() where T : CsvExWrapper => CsvMgr.Instance.m_mapCSV.Values.OfType<T>().Single();

    public static void Fill(byte[] container)
    {
        CsvMgr.DestroyInstance();
        CsvMapCfg.m_dicMapInfo.Clear();
        CsvListResource.SetCsvList(CsvMgr.Instance.m_mapCSV);
        Assert.True(CsvListResource.OnLoadedLogic(container));
    }
}
