using Engine;
using Packer.Fight;
using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Tables;

public sealed class PackerTests : Headless
{
    static string Sources => Path.Combine(Folders.Data, "tables");

    /// <summary>Each case adds one file to the sample game's tables, and must cause exactly this one mistake.</summary>
    [Theory]
    [InlineData("CsvMonsters", "ID", ": there is no such table; a file is NAME.csv, with one of CsvAnimatorParaCfg, ")]
    [InlineData("CsvMonsterCfg", "# only a remark", ": its first line must name the columns")]
    [InlineData("CsvMonsterCfg", "ID,Health", ":1: Health: there is no such column; there are ID, Name, strRemark, ")]
    [InlineData("CsvMonsterCfg", "ID,lai,lai", ":1: lai: the column is named twice")]
    [InlineData("CsvMonsterCfg", "ID\n\n# remark\n90001,2", ":4: column 2: the row has 2 cells, but the first line has 1 names")]
    [InlineData("CsvMonsterCfg", "ID,lMaxHp\n90001,1.5", ":2: lMaxHp: '1.5' is not a whole number")]
    [InlineData("CsvMonsterCfg", "ID,#note,lMaxHp\n90001,\"two\nlines\",1\n90002,,true", ":4: lMaxHp: 'true' is not a whole number")]
    [InlineData("CsvMonsterCfg", "ID,VolRatio\n90001,NaN", ":2: VolRatio: 'NaN' is not a finite number")]
    [InlineData("CsvMonsterCfg", "ID,IsBoss\n90001,yes", ":2: IsBoss: 'yes' is not a flag")]
    [InlineData("CsvMonsterCfg", "ID,lSkill\n90001,201;202",
        ":2: lSkill: '201;202' is not a whole number; this column's parts have '|' between them")]
    [InlineData("CsvMonsterCfg", "ID,strRemark\n90001,\"a,b\"", ":2: strRemark: a packed table can't carry the comma")]
    [InlineData("CsvMonsterCfg", "ID,strRemark\n90001,\"a\nb\"", ":2: strRemark: a packed table can't carry a line break")]
    [InlineData("CsvMonsterCfg", "ID,strRemark\n90001,\"open", ":2: a quote is opened and never closed")]
    [InlineData("CsvMonsterCfg", "strRemark,ID\nRaider,", ":2: ID: it must not be empty")]
    [InlineData("CsvMonsterCfg", "ID\n90001\n090001", ":3: ID: the key ID 90001 is repeated; it is first in ")]
    [InlineData("CsvMonsterCfg", "ID,lSkill\n90001,0|90001", ":2: lSkill: there is no skill 90001")]
    [InlineData("ExpeditionMonster", "ID,lai\n90001,90002", ":2: lai: there is no monster AI 90002")]
    [InlineData("CsvSceneCfg", "m_SceneID\n-1", ":2: m_SceneID: '-1' is not a whole number from 0 up")]
    [InlineData("CsvMapMonCfg", "nSceneId,pos\n1,1;2", ":2: pos: '1;2' needs 3 parts with ';' between them")]
    [InlineData("CsvGameEventCfg", "StageId,Id,GameEventType\n90001,1,7",
        ":2: GameEventType: '7' is none of TestEvent (0), SpawnMonster (1), ")]
    [InlineData("CsvGameEventCfg", "StageId,Id\n90001,1\n90002,1\n90001,1", ":4: Id: the key StageId 90001, Id 1 is repeated")]
    [InlineData("CsvGameShotCfg", "StageId,WaveId,EndEvents\n90001,1,1", ":2: EndEvents: there is no event 1 in stage 90001")]
    [InlineData("CsvPlayerInitSkillCfg", "nOccuId,nSkillId,SkillType\n1,90001,AttrSkill",
        ":2: nSkillId: there is no attribute skill 90001")]
    [InlineData("CsvPlayerLevelPropCfg", "nHeroID,LevelCount,nMaxHP,nAttack,nDefence\n90001,2,1|2,1,1|2",
        ":2: nAttack: the list has 1 entries, but LevelCount is 2")]
    [InlineData("CsvSkillCfg", "Id,MaxLevel,SkillLv\n90001,900,90000", ":2: SkillLv: there is no skill data 90000")]
    [InlineData("CsvSkillDataCfg", "Id,ParamValue5\n90001,90002", ":2: ParamValue5: there is no impact 90002")]
    [InlineData("CsvPlayerInitSkillCfg", "nOccuId,nSkillId,SkillType,BuffList\n1,90001,BuffAddWithBorn,1;90002",
        ":2: BuffList: there is no impact 90002")]
    [InlineData("CsvTimelineCfg", "Index\n-1", ":2: Index: a binding (-1) must follow the row of its timeline")]
    [InlineData("CsvTimelineEventCfg", "timelineId\n90001\n90002\n90001", ":4: timelineId: the rows of timeline 90001 must be consecutive")]
    [InlineData("CsvTimelineSubtitleCfg", "TimelineID,FrameRegion\n90001,120:60", ":2: FrameRegion: it needs first:last")]
    public void A_mistake_is_refused_with_file_line_and_column(string table, string source, string mistake)
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Folders.Content, TableContainer.Folder), "*",
            SearchOption.AllDirectories))
            Put(Path.GetRelativePath(Path.Combine(Folders.Content, TableContainer.Folder), file), File.ReadAllText(file));
        string path = Put($"zz/{table}.csv", source), old = Put("../out/allcsvinfo.bytes", "old");

        var error = Assert.Throws<FormatException>(() => TableContainer.Write(Sources, Path.GetDirectoryName(old)!));
        Assert.StartsWith(path + mistake, Assert.Single(error.Message.Split('\n')));
        Assert.Equal("old", File.ReadAllText(old));
    }

    [Fact]
    public void All_mistakes_of_a_run_are_reported_together()
    {
        Put("CsvPlayerCfg.csv", "Id,Speed\n7,fast");
        Put("CsvSkillCfg.csv", "Id,MaxLevel,SkillLv\n1,3,10");
        Put("CsvSkillDataCfg.csv", "Id\n10\n11");
        Assert.Equal("""
            CsvPlayerCfg.csv:2: Speed: 'fast' is not a whole number
            CsvPlayerCfg.csv:2: Id: there is no row of levels for hero 7
            CsvPlayerCfg.csv:2: Id: there is no initial skill for hero 7
            CsvSkillCfg.csv:2: SkillLv: there is no skill data 12
            """, Assert.Throws<FormatException>(() => TableContainer.Make(Sources)).Message.Replace(Sources + Path.DirectorySeparatorChar, ""));
    }

    [Fact]
    public void The_packer_reads_its_result_back_without_touching_the_client()
    {
        Put("CsvMapCfg.csv", "m_MapId\n5");
        var path = Put("SystemParamCsv.csv", "strParamName,strStrValue\nTIMEEXPUNIT,2+0|3");
        Assert.StartsWith($"{path}: the client's reader reports: systemParam.csv",
            Assert.Throws<FormatException>(() => TableContainer.Make(Sources)).Message);
        Assert.Null(FightTables.Get<CsvMapCfg>().GetMapInfoCSV(5));
    }

    [Fact]
    public void Files_as_spreadsheets_write_them_are_joined_in_the_order_of_their_paths()
    {
        Put("b/CsvGameEventCfg.csv",
            "\uFEFF# a remark,\"with a quote\r\nEventParas,#note,GameEventType,Id,StageId\r\n"
                + ",,,,\r\n\"say \"\"hi\"\"|2\",\"a, b\",ShowTips,2,1\r\n");
        Put("a/CsvGameEventCfg.csv", "StageId,Id,GameEventType\n1,9, 30 ");
        Put("CsvSkillCfg.csv", "Id,CdId,IsSkill,Faint\n1,,TRUE,false\n2,0");
        Put("README.md", "notes");
        Assert.True(CsvListResource.OnLoadedLogic(TableContainer.Make(Sources)));

        var events = FightTables.Get<CsvGameEventCfg>().m_Data[1];
        Assert.Equal([(9, GameEventType.MonsterAiActive), (2, GameEventType.ShowTips)], events.Select(row => (row.Id, row.GameEventType)));
        Assert.Equal(["say \"hi\"", "2"], events[1].EventParas);
        var skill = BattleTables.Skill(1)!;
        Assert.Equal((-1, -1, true, false, 0),
            (skill.CdId, skill.CommonCdType, skill.IsSkill, skill.Faint, BattleTables.Skill(2)!.CdId));
    }

    [Fact]
    public void A_timeline_of_a_later_folder_replaces_the_earlier_one_with_its_bindings_and_leaves_the_others_theirs()
    {
        Put("game/CsvTimelineCfg.csv", "Index,BindResId\n1\n-1,11\n2\n-1,21\n-1,22\n3\n-1,31");
        Put("sample/CsvTimelineCfg.csv", "Index,BindResId\n2\n4\n-1,41");
        Assert.True(CsvListResource.OnLoadedLogic(
            TableContainer.Make([Path.Combine(Sources, "game"), Path.Combine(Sources, "sample")], [], null)));
        Assert.Equal(["1: 11", "3: 31", "2: ", "4: 41"],
            FightTables.Get<CsvTimelineCfg>().m_dicData.Values.Select(timeline =>
                $"{timeline.Index}: {string.Join(' ', timeline.BindList.Select(bound => bound.BindResId))}"));
    }

    static string Put(string name, string text)
    {
        var path = Path.GetFullPath(name, Sources);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return path;
    }
}
