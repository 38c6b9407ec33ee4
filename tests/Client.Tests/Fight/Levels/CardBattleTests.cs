using Client.App;
using Samples;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Levels;

public sealed class CardBattleTests : LevelTest
{
    readonly List<string> _results = [], _times = [];

    public CardBattleTests()
    {
        MsgManager.SetMsgToLuaCbk((key, text) =>
        {
            if (key.Contains("battle_output")) _results.Add(text);
            else if (key.Contains("rest_time")) _times.Add(text);
        });
        PlainBattle.StartCardsNow("""
            {"seed":1,"atk_hero_list":[{"id":1,"level":1,"battle_index":2,"force":70}],"def_hero_list":[{"id":3,"level":1,"battle_index":4,"force":60}]}
            """);
        ((CPVPMap)Map).Protocol.StaticLogName = "test";
    }

    static string LogFile => CardBattleLog.Folder + "/test_log.txt";

    [Theory]
    [InlineData(1, 1, 1, 64)]
    [InlineData(0, 0, 3, 64)]
    [InlineData(null, 0, 2, 90)]
    public void The_scripts_get_the_result_once_and_the_log_is_saved(int? loser, int result, int type, int seconds)
    {
        CPlayer own = CPlayerMgr.Get(0)!, enemy = CPlayerMgr.Get(1)!;
        List<string> cheers = [];
        Battle.Views.Listener += (view, cmd) =>
        {
            if (cmd is CmdFspState { type: eMTShowState.Win } cheer) cheers.Add($"{view.Creature!.objId} {cheer.bAdd}");
        };
        enemy.OnDamage(30, own);
        Steps(1000);
        if (loser is { } uid) CPlayerMgr.Get(uid)!.KillSelf();
        Steps(500);

        Assert.Equal(
            $$"""{"battle_type":0,"enemy":[{"energy":{{enemy.GetEnergy()}},"hp":{{enemy.GetHP()}},"id":1,"pos":4,"type_id":3}],"""
            + $$""" "player":[{"energy":{{own.GetEnergy()}},"hp":{{own.GetHP()}},"id":0,"pos":2,"type_id":1}],"result":{{result}},"result_type":{{type}},""".Trim()
            + """ "statistics":{"left":[{"id":1,"harm":30,"sustain":0,"cure":0,"level":1,"force":70,"pos":2,"star":0}],""".Trim()
            + """ "right":[{"id":3,"harm":0,"sustain":30,"cure":0,"level":1,"force":60,"pos":4,"star":0}]},""".Trim()
            + $$""" "time":{{seconds}},"version_battle_numerical":{{PVPConst.NumericalBattleVersion}},"version_buff_effect":0,"version_client_code":0,""".Trim()
            + """ "version_rpg_battle_config":0,"version_skill_animation_time":0,"version_skill_show":0,"wave":1}""".Trim(),
            Assert.Single(_results));
        Assert.Equal([result == 1], Endings);
        var winner = result == 1 ? own : enemy;
        Assert.Equal([$"{winner.GetId()} True", $"{winner.GetId()} False"], cheers);
        Assert.Equal(loser == null ? 1409 : 1001, _times.Count);
        Assert.Matches("""^\{"rest_time": ?90(\.0)?\}$""", _times[0]);
        Assert.Contains($"[0][英雄2-3]属性CREATURE_PROPID_HPCUR变化: {enemy.GetMaxHP()} -> {enemy.GetMaxHP() - 30}\n", File.ReadAllText(LogFile));
    }

    [Fact]
    public void A_shot_in_the_air_ends_with_the_fight()
    {
        const int StraightBullet = 1000012;
        CPlayer own = CPlayerMgr.Get(0)!, enemy = CPlayerMgr.Get(1)!;
        own.PushCommand(new CmdFspLogicSendSkill(StraightBullet, enemy, enemy.m_curPos, own.m_dirPos));
        var shot = Assert.Single(CSkillObjectMgr.All()).m_mtBase!;
        Assert.False(shot.m_Destory);
        enemy.KillSelf();
        Assert.True(shot.m_Destory);
    }

    [Fact]
    public void A_skipped_battle_has_no_result()
    {
        Steps(5);
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.SkipArena);
        CPlayerMgr.Get(1)!.KillSelf();
        Steps(200);
        Assert.Equal((0, 0, 6, false), (_results.Count, Endings.Count, _times.Count, File.Exists(LogFile)));
    }
}
