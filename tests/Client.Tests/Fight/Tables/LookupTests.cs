using System.Numerics;
using Testing;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Tables;

/// <summary>The tables that have code of their own.</summary>
public sealed class LookupTests : Headless
{
    [Fact]
    public void A_line_of_levels_is_spread_and_a_wrong_level_gives_the_highest()
    {
        Expect("英雄[1]的等级属性个数[血3][攻2][防1]和总等级[2]不匹配");
        Expect("英雄:1 的防御配置有问题");
        var table = new CsvPlayerLevelPropCfg().With("1,2,3,100|200|300,4,10|20,5,7,8,9,10", "1,1,3,400,4,40,6,7,8,9,10");
        var second = table.GetHeroLevelPropConfor(1, 2)!;
        Assert.Equal((2, 3, 200, 4, 20, 0, 7, 8, 10),
            (second.nHerolevel, second.nNormalSkillLevel, second.nMaxHP, second.nSpeed, second.nAttack, second.nDefence, second.nExp,
                second.nEnergyMax, second.nBulletMax));

        Expect("[E]RPG战斗玩家等级属性:::获取英雄类型:1 等级:0 失败");
        Expect("[E]RPG战斗玩家等级属性::玩家类型:2不存在");
        Assert.Equal(400, table.GetHeroLevelPropConfor(1, 0)!.nMaxHP);
        Assert.Null(table.GetHeroLevelPropConfor(2, 1));
    }

    [Fact]
    public void Bonus_stars_count_from_zero_and_quality_stars_from_one()
    {
        Expect("英雄:1 的DefAdditional配置有问题");
        var bonus = new CsvPlayerExtraCfg().With("1,3,10|20|30,1|2|3,4|5");
        Assert.Equal([10, 20, 30, null], Enumerable.Range(0, 4).Select(stars => bonus.GetData(1, stars)?.HPAdditional));

        Expect("英雄:1001的星级1 AtkAdditional配置有问题");
        var quality = new CsvPlayerQualityCfg().With("1001,3,10|20,,3,4,5,6,7");
        Assert.Equal([null, 10, 20, 20], Enumerable.Range(0, 4).Select(stars => quality.GetData(1001, stars)?.HPAdditional));
        var top = quality.GetData(1001, 3)!;
        Assert.Equal((0, 3, 4, 5, 6, 7), (top.AtkAdditional, top.DefAdditional, top.AcceleRate, top.SuddenlyRateAdditional,
            top.DamageRateAdditional, top.DamageRateReduction));
    }

    [Fact]
    public void A_slot_gives_its_card_skill_only_in_PVP()
    {
        var table = new CsvPlayerInitSkillCfg().With("1,11,,1,0,,,,,,5", "1,12,,1,0,,,,,,0", "1,13,,1,1,,,,,,1", "1,12,,2,0,,,,,1|5,0");
        Assert.Equal((11, 12), (table.GetPlayerInitSkillByIndex(1, 0, true)!.nSkillId,
            table.GetPlayerInitSkillByIndex(1, 0, false)!.nSkillId));
        Assert.Equal((null, 13), (table.GetPlayerInitSkillByIndex(1, 1, true), table.GetPlayerInitSkillByIndex(1, 1, false)!.nSkillId));
        Assert.Equal((2, -1), (table.GetPlayerInitSkillBySkillId(1, 12)!.GetMaxLv(), table.GetPlayeSkillIndexBySkillId(1, 99)));
    }

    [Fact]
    public void Pass_levels_run_from_1_to_60()
    {
        Expect("level 2 of index 7 is '1|2'");
        var levels = new CsvPassLevelCfg().With($"7,,1|2,1.5|x|0.5{new string(',', 57)}6|6|6,9|9|9").GetData(7)!.dicPassLevel;
        Assert.Equal([3, 60], levels.Keys);
        Assert.Equal((1.5f, 0, 0.5f), (levels[3].MaxHp, levels[3].Attack, levels[3].Deffence));
    }

    [Fact]
    public void Each_strength_row_goes_to_one_index_and_makes_a_monster_of_its_own()
    {
        FightTables.Load(("ExpeditionMonster", "ID,lSkill\n8,201"));
        var table = new ExpeditionMapStrength().With("1,1,5,8,0,0,0,0,0,2", "1,1,5,8,40,10,300,0,6,0", "1,1,0,8,0,0,0,0,0,0",
            "1,1,0,8,0,0,0,0,0,0", "2,1,5,9,0,0,0,0,0,0");
        var placed = Assert.Single(table.GetData(1)!);
        Assert.Equal((0, 1, 2), (table.GetSpawnData(1, 2)!.GUID, placed.GUID, table.GetOverWriteMonsterCSV(1, 8)!.GUID));

        var monster = table.GenMonsterCSV(placed)!;
        var stored = FightTables.Get<ExpeditionMonster>().GetMonsterCSV(8)!;
        Assert.Equal((40, 10, 300, 6, 0), (monster.Attack, monster.Defence, monster.lMaxHp, monster.PatrolId, stored.lMaxHp));
        Assert.Same(stored.lSkill, monster.lSkill);
        Expect("strength 2 names the monster 9");
        Assert.Null(table.GenMonsterCSV(table.GetData(2)![0]));
    }

    [Fact]
    public void Thresholds_pick_the_row_for_a_level_or_a_time()
    {
        var ratios = new ExpeditionBattleLVRatio().With("30", "10", "20");
        Assert.Equal([10, 20, 30, 30], new[] { 5, 15, 30, 99 }.Select(level => ratios.GetData(level)!.BattleLV));

        var parameters = new SystemParamCsv().With("TIMEEXPUNIT,0,2+10|3+60000|5+120000");
        Assert.Equal([1, 2, 3, 5], new[] { 9, 59999, 60000, 500000 }.Select(parameters.GetTimeUpExpUnit));
        Expect("TIMEEXPUNIT 格式配置出错");
        Assert.False(parameters.ParseTimeUpExpUnit("2+0|3"));
        Assert.Single(parameters.m_vecTimeUpExpUnit);
    }

    [Fact]
    public void Indexed_lookups_give_the_row_that_a_walk_from_the_front_would()
    {
        Assert.Equal("two", new CsvTextCfg().With("3,A,replaced", "2,A,two", "1,A,one", "3,B,three").GetData("A"));
        Assert.Equal(2,
            new CsvSkillCfg().With("1,,,,,,,,,,,,,7", "2,,,,,,,,,,,,,7", "3,,,,,,,,,,,,,7", "1,,,,,,,,,,,,,8").GetSkillInfoByCdId(7)!.Id);
        Assert.Equal(1, new CsvStdImpactCfg().With("5,,1", "5,,2").GetImpactInfo(5)!.LogicId);

        var steps = new CsvSkillShowStepCfg().With("1,,,3,a,7", "2,,,1,b,0", "1,,,1,c,-5", "1,,,3,d,7", "1,,,1,e,0");
        Assert.Equal("acde", string.Concat(steps.GetStep(1).Select(step => step.animId)));
        Assert.Equal(("c", null), (steps.GetCasterData(1)!.animId, steps.GetHitData(1)));
        Assert.Equal([9, 7, 7], steps.GetEffectResBySkillId([9], 1));
        List<SkillShowStepCsvData> flying = [new()];
        steps.GetFlyData(flying, 1);
        Assert.Equal("ad", string.Concat(flying.Select(step => step.animId)));
    }

    [Fact]
    public void Points_are_doubled_into_fixed_point_and_the_first_of_an_index_stays()
    {
        Expect("[E]巡逻点：::巡逻点所以重复 stage=1 Id= 2");
        var point = new CsvPointsCfg().With("1,2,0,1.5,-2", "1,2,0,9,9").GetCSVData(1, 2, 0)!.Point;
        Assert.Equal((196608, -262144), (point.x, point.y));
    }

    [Fact]
    public void Timelines_collect_their_bindings_and_runs_of_events()
    {
        var timelines = new CsvTimelineCfg().With("5,,,,,,,,,,,,,1,,", "-1,,,,,,,,8,track,path,1.5;2,,13,,15", "-1,,,,,,,,9,,,,,,,",
            "6,,,,,,,,,,,,,,,");
        var binding = timelines.GetData(5)!.BindList[0];
        Assert.Equal((8, "track", "path", new Vector2(3, 4), 13, 15),
            (binding.BindResId, binding.BindingTrack, binding.ParentPath, binding.EndPos, binding.FreshMonster, binding.CreatAngle));
        Assert.Equal((1, 2, 0), (timelines.GetData(5)!.FreshMonster, timelines.GetData(5)!.BindList.Count,
            timelines.GetData(6)!.BindList.Count));

        Expect("TimelineEvent表有重复的配置字段:7");
        var events = new CsvTimelineEventCfg().With("7,1", "7,2", "8,3", "7,4").GetData(7)!;
        Assert.Equal((2, null), (events.GetTLEventData(1)!.eventId, events.GetTLEventData(2)));
    }

    [Fact]
    public void An_entry_added_by_code_does_not_replace_a_loaded_one()
    {
        var events = new CsvTimelineEventCfg().With("7,1");
        var subtitles = new CsvTimelineSubtitleCfg().With("7,1,0:60");
        var guides = new CsvGuideCfg().With("7");
        var loadedGuide = guides.GetData(7);
        foreach (var error in (string[])["TimelineEvent表有重复的配置字段:7", "Timeline字幕表有重复的配置字段:7", "GuideCSV重复ID：7"]) Expect(error);
        foreach (var id in (int?[])[7, null, 8])
        {
            events.AddData(id == null ? null : new TimelineEventData(id.Value));
            subtitles.AddData(id == null ? null : new TimelineSubtitleList(id.Value));
            guides.SaveCsvData(id == null ? null : new GuideCsvData { Index = id.Value });
        }
        Assert.Equal((1, 1, loadedGuide), (events.GetData(7)!.EventList.Count, subtitles.GetData(7)!.EventList.Count, guides.GetData(7)));
        Assert.Equal((8, 8, 8), (events.GetData(8)!.Index, subtitles.GetData(8)!.Index, guides.GetData(8)!.Index));
    }

    /// <summary>What is left is the table's saved text, which is empty for the tables that don't save.</summary>
    [Theory]
    [InlineData("CsvTimelineCfg", "-1\n5", "当前行:0不属于任何一个timeline的index", "")]
    [InlineData("CsvTimelineCfg", "5\n-1\n5", "TimelineCSV重复ID：5", "")]
    [InlineData("CsvTimelineCfg", "5,,,,,,,,,,,\n-1,,,,,,,,,,,1;2;3", "TimelineMonster  BornPos配置错误", "")]
    [InlineData("CsvTimelineSubtitleCfg", "7,1,120:60", "endRegion比StartRegion小 timelineId:7 index:1", "")]
    [InlineData("CsvTimelineSubtitleCfg", "7,1,120", "行数据有问题 timelineId:7 index:1", "")]
    [InlineData("CsvRes2Prefab", "_,lost\nrock,\n_,wall", "CsvRes2Prefab 解析错误", "rock\n_,wall")]
    [InlineData("CsvDPFileRecord", "_,lost\n01/02/2024,", "无changeDate信息", "")]
    [InlineData("CsvDPFileRecord", "soon", "DPFileRecord 转换时间失败:soon", "01/01/0001 00:00:00")]
    [InlineData("CsvDPFileRecord", "01/02/2024,\n_,a\n01/03/2024,\n_,a", "有两个相同记录:a",
        "01/02/2024 00:00:00\n_,a,0\n01/03/2024 00:00:00\n_,a,0")]
    [InlineData("CsvPrefab2Bundle", "a,\n_,x\n_,x", "data row 2, column 1 (File): the key x is repeated", "")]
    [InlineData("CsvPrefab2Bundle", "a\nb\na", "data row 2, column 0 (Folder): the key a is repeated", "")]
    public void A_grouped_table_reports_a_wrong_structure(string table, string rows, string error, string left)
    {
        Expect(error);
        Assert.Equal(left, PackedText.Create(table).With(rows).SavedRows());
    }

    [Fact]
    public void Templates_and_preloads_are_found_by_name()
    {
        var bundles = new CsvPrefab2Bundle().With("_,lost,1", "a/b,,", "_,c.x,4", "UP,,", "_,d,5");
        Assert.Equal([4, -1, -1, -1], new[] { "a/b/C.x", "c.x", "a/b/d", "UP/d" }.Select(bundles.GetAssetBundleIndex));

        ResInfosResource.m_csv.With("12,Hero_A");
        Expect("预加载资源所填格式不对：bad");
        Expect("无法获取资源:missing");
        Expect("预加载资源表所填资源为空：missing");
        var preloaded = new PreLoadCsv().With("n,1,2,model:hero_a||bad,x:missing,", "n,1,3,m:hero_a,,", "n,4,2,,,s:hero_a");
        Assert.Equal([12, 12], preloaded.GetData([1, 4], 2));
    }
}
