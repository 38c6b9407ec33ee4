/*
 * Checks that config tables turn their rows back into text without losing content. PackedText
 * builds a table from rows in code, and SavedRows gives the text to compare. One test goes on
 * through a real file with Save and Load, while the others change tables by code, clone single
 * rows or make Save fail. Where an error message is due, Expect must be called with its text
 * before the call that causes it.
 */
using System.Text;
using Engine;
using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Tables;

public sealed class SavingTests : Headless
{
    /// <summary>Without a third text, the table must save exactly the rows that it loaded. Tables by stage save stage 2.</summary>
    [Theory]
    [InlineData("CsvMonsterCfg",
        "100,,Raider,3,4.5,5,6,7,8,9,10|110,11.5,12.5,13,1,15,16,17,18,19,20,21.5,0,23,24,25,26,27,28,29,30,1,0,33,34,35,36")]
    [InlineData("CsvMapMonCfg", "2,1,8,1;0;2.5,90,,1,2,3,4,5\n1,2,9,0;0;0,0,2;2;2,0,0,0,0,0",
        "1,2,9,0;0;0,0,2;2;2,0,0,0,0,0\n2,1,8,1;0;2.5,90,1;1;1,1,2,3,4,5")]
    [InlineData("CsvMonsterSpawnerCfg", "2,1,8,3,1;2;3,5,6,7,8,1,10,0\n2,2,8,3,3;4,5,6,7,8,0,10,1")]
    [InlineData("CsvMapAreaCfg", "1,1,0,0,0,0,0,0,\n2,1,2,3.5,4,5,6,7,", "2,1,2,3.5,4,5,6,7,0")]
    [InlineData("CsvPointsCfg", "2,1,0,1.5,-2,3;4\n2,1,1,0.25,8,0")]
    [InlineData("CsvGameEventCfg", "2,1,30,true|4\n2,2,3,", "2,1,30,true|4\n2,2,3")]
    [InlineData("CsvGameShotCfg", "2,1,3,5000,1;2,0")]
    [InlineData("CsvPlayerAIOperationCfg", "2,5,1,1,100,a,b,c,d\n2,6,2,0,3,a,b,c,d\n2,5,3,0,0,a,b,c,d",
        "2,5,1,1,100,a,b,c,d\n2,5,3,0,0,a,b,c,d\n2,6,2,0,3,a,b,c,d")]
    [InlineData("CsvSkillCfg",
        "100,1,,3,4,5,6,1,0,1,10,0,2,13,14,7,1,9,18,19,20,21,22,23.5,24,25,3001|3002,,0,1,0,6,32,33,1,0,36,37,38,39,1,0,42,1,44")]
    [InlineData("CsvSkillDataCfg", "1,未命名,,3,4,5,6,1,8,9|90,10,11|110,生效buff1,13,生效buff2,15,生效buff3,17,生效buff4,19,释放开始,21,释放开始,23")]
    [InlineData("CsvStdImpactCfg", "100,未命名,2,,4,1,0,7,8,9,10,1,12,3000|4000,14,15|150,,17,,19|,,21,,23,,25|250")]
    [InlineData("CsvSkillShowCfg", "30,,6,3\n10,,1,3", "10,,1,3\n30,,6,3")]
    [InlineData("CsvSkillShowStepCfg", "1,,,3,run,5,6,7,8,9,0_30_0,1,12,13.5,0,15,1\n1,,,1,,0,0,0,0,0,0,0,0,0,1,0,0")]
    [InlineData("CsvSoundCfg", "5,1,2,1")]
    [InlineData("CsvEffectCfg", "9,1,spark,0.4,4,5")]
    [InlineData("CsvAssetBundleList", "2,b,1,1;3,base/b\n1,a,2,,base/a", "1,a,2,,base/a\n2,b,1,1;3,base/b")]
    [InlineData("CsvRes2AB", "fightgame/b,1,2\nfightgame/a,1,1\nfightgame/b,1,3")]
    [InlineData("CsvBuildShader", "b\na")]
    [InlineData("CsvBundleName2Index", "2,pkg,b\n1,pkg,a")]
    [InlineData("CsvDPBundleTotal", "a,art/a,1,03/02/2024 10:30:00,4,5;6")]
    [InlineData("CsvResRefCount", "a,1,2,3,0\nb,1,2,9,1", "b,1,2,9,1\na,1,2,3,0")]
    [InlineData("AllResInfoCsv", "2,FX_b,fx/b,effectInfo,4,1,note\n1,a,a,nono,0,0,n", "1,a,a,nono,0,0,n\n2,fx_b,fx/b,effectInfo,4,1,note")]
    [InlineData("CsvPrefab2Bundle", "a/b,,\n_,c,4\n_,d,5\ne,,", "a/b\n_,c,4\n_,d,5\ne")]
    [InlineData("CsvRes2Prefab", "rock,\n_,wall\n_,tower", "rock\n_,wall\n_,tower")]
    [InlineData("CsvDPFileRecord", "02/01/2024,,\n_,b,1\n01/01/2024,,\n_,a,0", "01/01/2024 00:00:00\n_,a,0\n02/01/2024 00:00:00\n_,b,1")]
    public void A_table_saves_all_that_it_read_and_reads_that_again(string name, string rows, string? saved = null)
    {
        CsvExWrapper first = PackedText.Create(name).With(rows), second = PackedText.Create(name);
        // The rows of tables by stage begin with the stage. CsvMapAreaCfg shows the effect: it
        // loads one row for stage 1 and one for stage 2, and only the second comes back. Both
        // tables need the key, because both are saved.
        first.SaveKey = 2;
        second.SaveKey = 2;
        // The argument saved is given only where the text changes on its way through the table.
        // Rows may be put in order, blanks filled (the empty last field of CsvMapAreaCfg becomes
        // 0) or dates written in full.
        Assert.Equal(saved ?? rows, first.SavedRows());

        var path = Path.Combine(Folders.Data, "new", name + ".csv");
        Assert.True(first.Save(path, Encoding.UTF8, createNew: true));
        Assert.True(second.Load(path, Encoding.UTF8));
        // The second load must replace the rows of the first. CsvRes2AB keeps rows with equal
        // names, so there a Load that appended would double the saved text.
        Assert.True(second.Load(path, Encoding.UTF8));
        Assert.Equal(saved ?? rows, second.SavedRows());
    }

    [Fact]
    public void Tables_filled_by_code_save_with_a_header_of_their_own()
    {
        var bundle = new ABDependentData { ABId = 1, ResPath = "Base/UI" };
        var bundles = new CsvAssetBundleList();
        bundles.AddData(bundle);
        // The path is lowered in the saved text only. The object that the caller handed over keeps
        // its own spelling, so a table that changed the field itself would fail here.
        Assert.Equal(("1,,0,,base/ui", "Base/UI"), (bundles.SavedRows(), bundle.ResPath));

        var pools = new CsvObjectPool();
        pools.allPoolDataDic["Hero"] = new ObjectPoolData
        {
            poolName = "Hero", resStatisticList = { ["a"] = new ResStatisticData { resName = "a", addTime = 2, removeTime = 3 } }
        };
        // A pool takes one line of its own, followed by a line that starts with "_" for its entry,
        // with the name, addTime 2 and removeTime 3.
        Assert.Equal("Hero 数量:1\n_,a,2,3", pools.SavedRows());

        var totals = new CsvDPBundleTotal().With("a,art/a,1", "b,art/b,1");
        // The map's key is the path in the second column, not the name in the first. A dirty entry
        // drops out of GetAllFiles, and the saved text no longer starts with it although it was
        // loaded first.
        totals.m_map["art/a"].SetDirty();
        Assert.Equal(["art/b"], totals.GetAllFiles());
        Assert.StartsWith("b,art/b", totals.SavedRows());
    }

    [Fact]
    public void Rows_that_code_adds_or_removes_reach_both_the_index_and_the_saved_text()
    {
        var shaders = new CsvBuildShader().With("a", "b");
        shaders.AddData(new BuildShaderData { ShaderPath = "c" });
        shaders.RemoveData(shaders.m_map["a"]);
        // The keys are sorted before they are joined, so that the check doesn't depend on the
        // order in which the index lists them.
        Assert.Equal(("b\nc", "b c"), (shaders.SavedRows(), string.Join(' ', shaders.m_map.Keys.Order())));

        var bundles = new CsvRes2AB().With("a,1,2");
        bundles.AddData(new Res2ABData { assetName = "a", AssetType = 1, ABId = 7 });
        // Two rows may share a name: the text keeps both in the order of their arrival, while the
        // index answers with the later one, here ABId 7.
        Assert.Equal(("a,1,2\na,1,7", 7), (bundles.SavedRows(), bundles.m_Map["a"].ABId));

        var counts = new CsvResRefCount().With("a,1,2,3,0");
        counts.AddRefData(new RefData { assetName = "b", totalSize = 9 });
        // The row added last is saved first, because its totalSize 9 is above the 3 of the other
        // row. Fields that the code didn't set are written as 0.
        Assert.Equal(("b,0,0,9,0\na,1,2,3,0", 9), (counts.SavedRows(), counts.m_Map["b"].totalSize));
    }

    [Theory]
    [InlineData("CsvSkillCfg", "100,1,,3,4,5,6,1,0,1,10,0,2,13,14,7,1,9,18,19,20,21,22,23.5,24,25,3001|3002")]
    [InlineData("CsvSkillDataCfg", "1,,,3,4,5,6,1,8,9|90,10,11|110")]
    [InlineData("CsvStdImpactCfg", "100,,2,,4,1,0,7,8,9,10,1,12,3000|4000,14,15|150,,17,,19|20")]
    [InlineData("CsvSkillShowCfg", "30,,6,3")]
    [InlineData("CsvSkillShowStepCfg", "1,,,3,run,5,6,7,8,9,0_30_0,1,12,13.5,0,15,1")]
    [InlineData("CsvSoundCfg", "5,1,2,1")]
    [InlineData("CsvEffectCfg", "9,1,spark,0.4,4,5")]
    public void A_row_s_clone_is_another_object_with_the_same_fields_and_lists(string name, string text)
    {
        // Each table is asked in its own way for the single row it was given. The skill is found
        // by the 13 in its fourteenth column, not by its id 100. A new table in the data needs an
        // arm of its own, or the cast in the last arm throws.
        object row = PackedText.Create(name).With(text) switch
        {
            CsvSkillCfg table => table.GetSkillInfoByCdId(13)!,
            CsvSkillDataCfg table => table.m_skillDataCSV[1],
            CsvStdImpactCfg table => table.GetImpactInfo(100)!,
            CsvSkillShowCfg table => table.m_dicData[30],
            CsvSkillShowStepCfg table => table.GetStep(1)[0],
            CsvSoundCfg table => table.m_dicData[5],
            var table => ((CsvEffectCfg)table).m_dicData[9],
        };
        // The row types are reached by reflection, so each needs exactly one public method named
        // Clone. With an overload, GetMethod would throw.
        var clone = row.GetType().GetMethod("Clone")!.Invoke(row, null);
        Assert.NotSame(row, clone);
        // Only public fields are compared. For a list or an array, Equals compares references, so
        // the clone has to share these objects with its row, and a clone with lists of its own
        // would fail.
        Assert.All(row.GetType().GetFields(), field => Assert.True(Equals(field.GetValue(row), field.GetValue(clone)), field.Name));
    }

    [Fact]
    public void A_save_that_cannot_write_answers_false()
    {
        var table = new CsvSoundCfg().With("5,1,2,1");
        // Save fails here for an empty path, for a file that is absent while createNew is false,
        // and for a folder in place of a file. Each must end in a message and false, not in an
        // exception.
        Expect("请传入保存路径");
        Assert.False(table.Save("", Encoding.UTF8, createNew: true));
        Expect("Cann't Open csv");
        Assert.False(table.Save(Path.Combine(Folders.Data, "absent.csv"), Encoding.UTF8, createNew: false));
        Expect("Cann't Open csv");
        Assert.False(table.Save(Folders.Temporary, Encoding.UTF8, createNew: true));
    }
}
