/*
 * Checks the fight game's own interface: panels during a reload, the black mask, captions, the
 * test panel and the stored save point. AddRoot and AddTestPanel put the needed bundles and rows
 * in place and have to run before StartFightGame, which reads them. Tests then act through the
 * managers or by clicking parts of a panel.
 */
using Client.Data;
using Engine;
using Engine.Objects;
using Engine.UI.Texts;
using Xunit;
using ZorvGame;

namespace Client.Tests.Fight.Core;

public sealed class PanelTests : FightTest
{
    void AddRoot()
    {
        WriteBundle("fightgame", "fightgame/panel_subtitle");
        AddResource(116, "panel_subtitle");
        // The copy needs this exact name, without any suffix a copy might get.
        Engine.Content.Resources.Load<SceneObject>("fight/ui_root")!.Copy().Name = "ui_root";
    }

    void AddTestPanel()
    {
        // The real panel is used, but its button picture becomes null because the atlas isn't
        // among the test's bundles.
        foreach (var file in Directory.GetFiles(Path.Combine(Folders.Content, "packages/fightgame/fightgame/panel/panel_abtest.bundle")))
            WriteBundle("fightgame", "fightgame/panel_abtest", Path.GetFileName(file),
                File.ReadAllText(file).Replace("\"atlas:Game_ref/button_gold\"", "null"));
        AddResource(112, "panel_abtest");
        // FightTest empties this table, so the one panel under test is registered again.
        LayoutMgr.m_dicGameCreateMoudle[LogicModuleIndex.eLM_PanelABTest] = () => new ABTestModule();
        AddRoot();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_loading_ends_with_its_panels_although_a_reload_interrupts_it(bool hasList)
    {
        AddTestPanel();
        StartFightGame(waitForList: false);
        // One case reloads as soon as the panels are being loaded, the other straight after the
        // start, before the resource list has been awaited.
        if (hasList) PlayUntil(() => LayoutMgr.Instance.IsLoading);
        Reload();
        PlayUntil(() => !ClientInit.IsLoading);
        Assert.True(LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelABTest)!.IsShow());
    }

    [Fact]
    public void A_start_that_is_given_up_takes_its_black_mask_away()
    {
        AddRoot();
        StartFightGame();
        var mask = GUIMgr.ms_UIRoot!.Find("VideoMask")!.SceneObject;
        // The start shows the mask at once. Leaving for the city before the battle is ready must
        // hide it, or the screen would stay black.
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, new StartGamePara(2) { LoadingType = FGLoadingType.BlackMask });
        Assert.True(mask.Active);
        CGlobalCommonMgr.SwitchGameScene(isSLG: true);
        Assert.False(mask.Active);
    }

    [Fact]
    public void A_battle_s_start_hides_the_caption_and_the_next_one_cancels_no_stranger()
    {
        AddRoot();
        StartFightGame();
        var timers = CFrameTimeMgr.Instance;
        var caption = GUIMgr.ms_UIRoot!.Find("CaptionText")!.Get<Text>()!;
        var hasFired = false;
        GUIMgr.Instance.ShowCaption("old", 4000);
        // A battle's start clears all timers, including the one that would hide the caption, so
        // the caption has to go at the same time.
        timers.ClearAllEvents();
        Assert.False(caption.Enabled);

        // This event belongs to somebody else. If the captions still remembered the cleared timer
        // of "old", showing the next one could cancel it.
        timers.RegisterEvent(64, () => hasFired = true);
        GUIMgr.Instance.ShowCaption("short", 64);
        // The second caption replaces the first along with its timer. Otherwise the 64 of "short"
        // would hide "long" after one step.
        GUIMgr.Instance.ShowCaption("long", 128);
        timers.FixedUpdate();
        // One step is enough for 64 but not for 128, so the event has fired and "long" is still
        // visible; the second step hides it.
        Assert.Equal((true, true, "long"), (hasFired, caption.Enabled, caption.Content));
        timers.FixedUpdate();
        Assert.False(caption.Enabled);
    }

    [Fact]
    public void The_test_panel_picks_a_variant_and_jumps_to_a_save_point()
    {
        AddTestPanel();
        StartFightGame();
        var panel = ((ABTestModule)LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelABTest)!).m_ui!;

        // Choosing B after A moves the choice: B is enlarged to 1.5, A is back at 1, and the
        // stored variant is 1.
        Click("TempFuncRoot/ABtn");
        Click("TempFuncRoot/BBtn");
        Assert.Equal((1, 1f, 1.5f, 10), (Stat.GetABTest(), Part("TempFuncRoot/ABtn").LocalScale.X, Part("TempFuncRoot/BBtn").LocalScale.X,
            Part("ArchiveNodes/Group").ChildCount));
        // A click on a save point sets the target, prepares a start with one player and closes the
        // panel.
        Click("ArchiveNodes/Group/5");
        Assert.Equal((GameArchiveNode.Stage3_Timeline4, 1, false),
            (GameArchiveMgr.Instance.TargetLoadGameArchiveNode, CGlobalCommonMgr.startMsg!.startParam.playerCount, panel.IsShow()));

        Transform Part(string path) => panel.Transform.Find("static/BG/" + path)!;
        void Click(string path) => Part(path).Get<UIEventListener>()!.OnPointerClick(null!);
    }

    [Fact]
    public void The_save_point_counts_only_for_its_user()
    {
        StartFightGame();
        var archive = GameArchiveMgr.Instance;
        UtilUserData.SetUserId(7);
        // While archiving is off, a new node is not written to the preferences.
        archive.SetArchiveNode(GameArchiveNode.EnterSLG2);
        Assert.False(Preferences.Has(GameArchiveMgr.GameArchiveNodeName));

        archive.EnableArchive(true);
        archive.PlayStage3_Timeline2();
        Assert.Equal(GameArchiveNode.EnterSLG1, archive.ReadGameArchiveNodeFromCache());
        // The stored node belongs to user 7, so user 8 reads None.
        UtilUserData.SetUserId(8);
        Assert.Equal(GameArchiveNode.None, archive.ReadGameArchiveNodeFromCache());
    }
}
