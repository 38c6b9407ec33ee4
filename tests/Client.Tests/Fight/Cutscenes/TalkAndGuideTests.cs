using System.Numerics;
using Engine.Frames;
using Engine.UI.Layout;
using Engine.UI.Texts;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Cutscenes;

public sealed class TalkAndGuideTests : CutsceneTest
{
    const string Talk = "panel_root/panel_chat(Clone)/panel/dynamic/";

    int _continues;

    static string Line => Shown(Talk + "ChatText")!.Get<Text>()!.Content;

    static int Buttons => Shown("timeline_root")!.Transform.ChildCount;

    void BeginCounting(bool withBattle = false)
    {
        Begin(withBattle);
        FG_EventSystemMgr.Instance.AddListener(FG_GameEvent.TimelineEvent, id => _continues += id is 1003 ? 1 : 100);
    }

    [Fact]
    public void A_tap_does_nothing_while_the_speaker_enters_then_completes_the_line_and_then_closes_it()
    {
        BeginCounting(withBattle: true);
        SoundMgr.Instance.PlaySound(Music);
        Await(() => SoundMgr.Instance.GetVolumn(SoundType.eBG) != null);
        var closes = 0;
        ChatMgr.Instance.ShowChat(1, () => closes++);
        Await(() => Shown(Talk + "c_speaker(Clone)") != null);
        var speaker = (RectTransform)Shown(Talk + "c_speaker(Clone)")!.Transform;
        Assert.Equal((500, 0.5f, true), (speaker.AnchoredPosition.X, SoundMgr.Instance.GetVolumn(SoundType.eBG), IsBattlePaused));
        Tap();
        Seconds(0.44);
        // Two units, but not half a character.
        Assert.Equal((300, "A<color=#FFFFFF00>😀CDE</color>"), (speaker.AnchoredPosition.X, Line));

        Tap();
        Assert.Equal(("A😀CDE", true, 0), (Line, Shown(Talk + "EndEffect") != null, closes));
        Tap();
        Tap();
        Assert.Equal((1, 1, 0.6f, true), (closes, _continues, SoundMgr.Instance.GetVolumn(SoundType.eBG), IsBattlePaused));
        Assert.True(speaker == null && Shown(Talk + "ChatText") == null);
    }

    [Fact]
    public void Talk_without_a_row_closes_at_once_and_a_line_replaces_the_one_that_is_loading()
    {
        BeginCounting();
        var closes = 0;
        Expect("Chat 9 is skipped");
        ChatMgr.Instance.ShowChat(9, () => closes++);
        Assert.Equal((1, 1), (closes, _continues));

        ChatMgr.Instance.ShowChat(1, () => closes += 10);
        Await(() => Shown(Talk + "ChatText") != null);
        ChatMgr.Instance.ShowChat(2, null);
        Load(Speaker);
        Seconds(1);
        Assert.Null(Shown(Talk + "c_speaker(Clone)"));
        Tap();
        Assert.Equal((1, 2), (closes, _continues));
    }

    [Theory]
    [InlineData("tapped")]
    [InlineData("waited for")]
    [InlineData("replaced")]
    [InlineData("missing")]
    public void A_guide_button_continues_the_timeline_once(string end)
    {
        BeginCounting();
        if (end == "missing") Expect("无法获取资源:77");
        for (var count = 1; count <= (end == "replaced" ? 2 : 1); count++)
        {
            GuideMgr.Instance.ShowGuideBtn(end == "missing" ? 77 : Button, Vector2.Zero, 0, 0);
            if (end != "missing") Await(() => Buttons == count);
        }
        Seconds(2.9);
        Assert.Equal(end == "missing" ? 1 : 0, _continues);
        if (end == "waited for") Seconds(0.2);
        Tap();
        Tap();
        Seconds(5.2);
        Assert.Equal((1, 0), (_continues, Buttons));
    }

    [Fact]
    public void A_forced_guide_takes_one_press_on_its_point_while_time_stands_still()
    {
        Begin(withBattle: true);
        var presses = 0;
        GameServerManager.Instance.PauseOrResume(isPause: true, isForce: true, PauseHolder.Guide);
        GuideMgr.Instance.ShowForceGuide(GUIMgr.ms_UIRoot!.ToWorld(new Vector3(200, -100, 0)), "", () => presses++);
        PlayUntil(() => Buttons == 1);
        Frames(2);
        Tap();
        Assert.Equal((0, 0, null), (presses, Clock.Scale, Shown("timeline_root/panel_guide_overlay(Clone)/PosRoot/Tips")));
        Tap(200, -100);
        Tap(200, -100);
        Assert.Equal((1, 1, false), (presses, Clock.Scale, IsBattlePaused));
    }
}
