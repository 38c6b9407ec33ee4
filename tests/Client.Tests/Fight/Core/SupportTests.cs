using System.Numerics;
using Client.Tests.Script;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Core;

public sealed class SupportTests : Scripted
{
    [Fact]
    public void The_stream_is_little_endian_and_reads_back_what_it_wrote()
    {
        var stream = new JGameStream(38);
        stream.WriteInt(-2);
        stream.WriteUShort(0xF234);
        stream.WriteString("aé");
        stream.WriteLong(-1);
        stream.WriteByte(2);
        stream.WriteVector3(1, 2, 3);
        stream.WriteString(null);
        Assert.StartsWith("FEFFFFFF34F20300000061C3A9", Convert.ToHexString(stream.GetBuffer()!));

        stream.Seek(0);
        stream.Seek(38);
        Assert.Equal((-2, 0xF234), (stream.ReadInt(), stream.ReadUShort()));
        Assert.True(stream.ReadString(out var text));
        Assert.Equal(("aé", null, true), (text, stream.ReadNullableLong(), stream.ReadBool()));
        stream.ReadVector3(out var vector);
        Assert.True(stream.ReadString(out text));
        Assert.Equal((new Vector3(1, 2, 3), "", 0), (vector, text, stream.GetRest()));
    }

    [Fact]
    public void The_stream_notices_the_end_of_its_data()
    {
        var stream = new JGameStream([9, 0, 0, 0, 1, 2]);
        Expect("claims 9 bytes, but 2 are left");
        Assert.False(stream.ReadString(out _));
        Assert.Equal((2, 0), (stream.ReadInt(out var cut), cut));
    }

    [Fact]
    public void What_a_battle_step_calls_allocates_nothing()
    {
        FightTables.LoadSample();
        var timers = new CFrameTimeMgr();
        var stream = new JGameStream(16);
        var steps = FightTables.Get<CsvSkillShowStepCfg>();
        var skills = FightTables.Get<CsvPlayerInitSkillCfg>();
        var events = FightTables.Get<CsvGameEventCfg>();
        timers.RegisterEvent(int.MaxValue, () => { });
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.BossHPChanged, _ => { }, 7);
        Assert.Equal(0, LeastAllocation(() =>
        {
            timers.FixedUpdate();
            FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.BossHPChanged, null, 7);
            stream.Seek(0);
            _ = stream.ReadLong() + stream.ReadFloat();
            var showId = BattleTables.Skill(skills.GetPlayerInitSkillByIndex(1, 0)!.nSkillId)!.ShowId;
            _ = (steps.GetStep(showId), steps.GetHitData(showId), events.GetCSVData(1, 1));
        }));
    }

    [Fact]
    public void A_log_text_without_arguments_may_hold_braces()
    {
        using var log = new LogLines();
        Debuger.LogInfo("", "{\"id\": 1}");
        Debuger.LogInfo("map", "{0} of {1}", 1.5f, 2);
        Debuger.EnableLog = false;
        Debuger.LogError("map", "silent");
        Assert.Equal(["LogType： Log [I]::{\"id\": 1}", "LogType： Log [I]map::1.5 of 2"], log.Texts);
    }

    [Theory]
    [InlineData("Data/Config", @"data\config\")]
    [InlineData("Data//file.txt", @"data\file.txt")]
    [InlineData(".git", @".git\")]
    public void Paths_get_their_standard_form(string path, string expected)
    {
        StringHelper.StandardPath(ref path);
        Assert.Equal(expected, path);
    }

    [Fact]
    public void Labels_come_from_the_scripts_and_are_cached_by_id_and_field()
    {
        Assert.Equal("", FGDocmData.GetLabel(0, 0, 7));
        Start("calls = 0");
        Assert.False(FGDocmData.InitLuaFunction());
        Assert.Equal("", FGDocmData.GetLabel(0, 0, 7));

        Eval(
            "rawset(_G, 'DataDocm', { GetFieldCustom = function(doc, id, field) calls = calls + 1; "
                + "return doc .. id .. field .. ' STRING0 STRING1' end })");
        FightTables.Load(("CsvTextInfoCfg", "Index,DocIndex,FieldIndex,TextIndex\n1000,0,2,7"));
        Assert.Equal("doc_fightgame7name 3 5%%%%", FGDocmData.GetEscLabel(0, 0, 7, 3, "5%%"));
        Assert.StartsWith("doc_fightgame7title", FGDocmData.GetLabelByCfg(1000));
        Assert.Equal((null, null), (FGDocmData.GetLabel(4, 0, 7), FGDocmData.GetLabelByCfg(1)));

        for (var id = 100; id < 148; id++) FGDocmData.GetLabel(0, 0, id);
        FGDocmData.GetLabel(0, 0, 7);
        Assert.Equal("50", Eval("calls"));
        FGDocmData.GetLabel(0, 0, 148);
        FGDocmData.GetLabel(0, 0, 7);
        Assert.Equal("52", Eval("calls"));
    }
}
