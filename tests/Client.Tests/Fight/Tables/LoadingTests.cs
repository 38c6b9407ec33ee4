using System.Text;
using Packer.Fight;
using Testing;
using Xunit;
using ZorvGame;
using static ZorvGame.eAllCSV;

namespace Client.Tests.Fight.Tables;

public sealed class LoadingTests : Headless
{
    [Theory]
    [InlineData("allcsvinfo.bytes", true)]
    [InlineData("allcsvinfo.bytes other.txt", false)]
    public void The_tables_can_come_from_a_bundle_with_one_text(string files, bool isLoaded)
    {
        var container = TableContainer.Make([new SourceFile("CsvTimelineCfg.csv", "Index,Duration\n7,120")], checkReferences: false);
        var bundle = Protocol.Files.Archive.Pack(files.Split(' ').ToDictionary(name => name, _ => container));
        File.WriteAllBytes(Device.Hold("fightgame", "fightgame%config%allcsvinfo.assetbundle"), bundle);

        Assert.Equal(isLoaded, FightGameLoading.LoadConfigByAB());

        Assert.Equal(isLoaded, FightTables.Get<CsvTimelineCfg>().m_bLoaded);
        Assert.Empty(Engine.Content.AssetBundle.AllOpen);
    }

    /// <summary>A row count of -1 means that the load fails.</summary>
    [Theory]
    [InlineData("\uFEFFa,b\r\nc,d\rint,int\n1,2\n  ,3\n0,4", 2, null)]
    [InlineData("a\nb\nint\n1\n\n2", 1, null)]
    [InlineData("a\nb\nint\n1,,\n2,,\n3,\n4,,\n5,,", 5, null)]
    [InlineData("a\nb\nint\n1,,\n2,\n3,,\n4,,", -1, "行列不匹配，第2行：列数3，内容:3、、、")]
    [InlineData("a,b,a\nc\nint", -1, "第0列a和第2列a重复")]
    [InlineData("a\nc,c\nint", -1, "表头第二行重复！读取失败!c,c")]
    [InlineData("a\nb\n", -1, null)]
    [InlineData("", -1, null)]
    public void A_text_is_parsed_into_rows(string text, int rows, string? complaint)
    {
        var csv = new CsvEx();
        var loaded = false;
        var lines = TableLog.Collect(() => loaded = csv.Load(new JGameStream(Encoding.UTF8.GetBytes(text)), Encoding.UTF8));
        Assert.Equal(rows, loaded ? csv.GetRows() : -1);
        if (complaint == null) Assert.Empty(lines);
        else Assert.Contains(complaint, lines);
    }

    [Theory]
    [InlineData("replace", "1c 2b 3d", null)]
    [InlineData("keep", "1a 2b 3d", null)]
    [InlineData("log", "1a 2b 3d", "again: 1")]
    [InlineData("stop", "1a 2b", "again: 1")]
    [InlineData("fail", "", "The table Probe stays empty: data row 2, column 0 (Index): the key 1 is repeated")]
    public void A_repeated_key_has_five_reactions(string reaction, string kept, string? error)
    {
        if (error != null) Expect(error);
        var table = new Probe(reaction switch
        {
            "replace" => RepeatedKey.Replace,
            "keep" => RepeatedKey.KeepFirst,
            "log" => RepeatedKey.KeepFirstAndLog("again: {0}"),
            "stop" => RepeatedKey.LogAndStop("again: {0}"),
            _ => RepeatedKey.Fail,
        }).With("1,a", "2,b", "1,c", "3,d");
        Assert.Equal((kept, reaction != "fail", 0), (table.Kept, table.m_bLoaded, table.GetFileNums()));
    }

    [Fact]
    public void One_bad_entry_of_a_container_spares_the_others()
    {
        Expect("The table CsvMonsterCfg stays empty: data row 1, column 10 (lSkill): 'x' is not a whole number");
        Expect("加载csv错误:csvmonstercfg");
        using var log = new LogLines();
        Assert.True(CsvListResource.OnLoadedLogic(TableContainer.Join(
        [
            (eAC_CsvMonsterCfg, PackedText.Of("1,,,,,,,,,,5\n2,,,,,,,,,,x")),
            (eAC_LoadingTips, PackedText.Of("1")),
            (eAC_CsvFactorCfg, PackedText.Of("5,1")),
            (eAC_CsvFactorCfg, PackedText.Of("5,2")),
            (eAC_CsvPlayerCfg, PackedText.Of("1,Ranger")),
        ])));
        Assert.Contains(log.Texts, text => text.Contains("unknown id 40"));
        Assert.Empty(FightTables.Get<CsvMonsterCfg>().m_monsterCSV);
        Assert.Equal((1, "Ranger"), (FightTables.Get<CsvFactorCfg>().GetData(5), FightTables.Get<CsvPlayerCfg>().GetData(1)!.Name));
    }

    [Fact]
    public void A_container_that_is_cut_anywhere_is_no_success()
    {
        byte[] first = PackedText.Of("5,1"),
            whole = TableContainer.Join([(eAC_CsvFactorCfg, first), (eAC_CsvPlayerCfg, PackedText.Of("1,Ranger"))]);
        var second = 12 + first.Length;
        foreach (var length in new[] { 0, 2, 4, 10, 20, second, second + 6, whole.Length - 1 })
        {
            var registry = CsvMgr.CreateDetached();
            Assert.Contains("allcsvinfo.bytes",
                Assert.Single(TableLog.Collect(() => Assert.False(CsvListResource.ReadInto(registry, whole[..length])))));
            Assert.Equal(length >= second, registry.GetCsv<CsvFactorCfg>(eAC_CsvFactorCfg).m_bLoaded);
            Assert.False(registry.GetCsv<CsvPlayerCfg>(eAC_CsvPlayerCfg).m_bLoaded);
        }
    }

    [Fact]
    public void Only_the_map_rows_outlive_a_registry_and_a_reload_updates_them_in_place()
    {
        FightTables.Load(("CsvMapCfg", "m_MapId,m_createPos,m_createDir\n5,3;4,90"), ("CsvPlayerCfg", "Id\n1"));
        var map = FightTables.Get<CsvMapCfg>().GetMapInfoCSV(5)!;
        CsvMgr.DestroyInstance();
        Assert.Null(FightTables.Get<CsvPlayerCfg>().GetData(1));

        Expect("maplist CreatePos配置错误");
        Assert.Same(map, FightTables.Get<CsvMapCfg>().With("5,,,,,,3;4;5,180").GetMapInfoCSV(5));
        Assert.Equal((4, 180), (map.m_createPos.Y, map.m_createDir));
    }

    [Fact]
    public void The_registry_knows_its_tables_by_id_and_lower_case_name()
    {
        var registry = CsvMgr.Instance;
        Assert.Equal(49, registry.m_mapCSV.Count);
        Assert.Equal((eAC_None, eAC_CsvMonsterCfg, "boss属性表"),
            (registry.GetType("CsvMonsterCfg"), registry.GetType("csvmonstercfg"), registry.GetName(eAC_CsvBossInfoCfg)));
        Assert.Null(registry.GetCsv<PreLoadCsv>(eAC_PreLoad));
    }

    sealed class Probe(RepeatedKey onRepeat) : KeyedTable<int, TextureCsvData>(onRepeat)
    {
        public string Kept => string.Join(' ', Rows.Values.Select(row => $"{row.Index}{row.AtlasName}"));
    }
}
