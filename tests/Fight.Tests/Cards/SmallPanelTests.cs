using System.Numerics;
using Engine.Inputs;
using Engine.Objects;
using Engine.UI.Controls;
using Engine.UI.Layout;
using Engine.UI.Meshes;
using Engine.UI.Texts;
using Xunit;
using ZorvGame;
using static ZorvGame.LogicModuleIndex;

namespace Fight.Tests.Cards;

/// <summary>The panels that the sample game doesn't open, from their own templates and by real taps.</summary>
public sealed class SmallPanelTests : LoggedInTest
{
    const string Dynamic = "panel/dynamic/";

    static Widget Module(LogicModuleIndex index) => LayoutMgr.Instance.GetLogicModule(index)!;

    static Transform Part(LogicModuleIndex index, string path) => Module(index).m_uiObj!.Transform.Find(path)!;

    static void Tap(LogicModuleIndex index, string path) => Tap(Middle(Part(index, path)));

    static string Shown(LogicModuleIndex index, string path) => Part(index, path).Get<Text>()!.Content;

    static void Open(LogicModuleIndex index)
    {
        LayoutMgr.Instance.OpenPanel(index);
        Frames(2);
    }

    void LogIn(params Widget[] modules)
    {
        foreach (var module in modules) LayoutMgr.m_dicGameCreateMoudle[module.GetMouduleIdx()] = () => module;
        base.LogIn();
        Lua("require('shared.windows').hide_all()");
        CGlobalCommonMgr.SwitchGameScene(isSLG: false);
        Play(0.3);
    }

    [Fact]
    public void The_lobby_leads_to_the_room_the_heroes_and_a_battle()
    {
        const string List = Dynamic + "LeftPart/Btn_OpenHeroList";
        LogIn(new MainModule(), new RoomModule(), new HeroSelectModule());
        Open(eLM_PanelMain);
        Tap(eLM_PanelMain, Dynamic + "Btn_RoomBtn");
        Expect("房间Id不能为0");
        Tap(eLM_PanelRoom, "panel/BtnEnterRoom");
        Tap(eLM_PanelRoom, "panel/BtnClose");
        Assert.False(Module(eLM_PanelRoom).IsShow());

        Tap(eLM_PanelMain, Dynamic + "BG/Btn_SelectHero");
        var icons = Part(eLM_PanelHeroSelect, List + "/Scroll View/Viewport/Content");
        Tap(Middle(icons.Child(2)));
        PlayUntil(() => HeroPhotoMgr.Instance.curPhoto?.m_boneEnt?.m_entityInfo.m_resID == 100003
            && icons.Child(2).Get<Image>()!.Sprite != null);
        Assert.Equal((3, true),
            (ZorvGame.Client.Inst()!.SelectCharacterIndex, icons.Child(2).Find("Select")!.SceneObject.Active));
        Finger(InputKind.FingerDown, new Vector2(667, 300));
        Finger(InputKind.FingerMove, new Vector2(667 + 1334 / 4f, 300));
        Finger(InputKind.FingerUp, new Vector2(667 + 1334 / 4f, 300));
        Assert.Equal(195 - 90, HeroPhotoMgr.Instance.curPhoto!.m_boneEnt!.GetRotate().Y, 1f);

        Tap(eLM_PanelHeroSelect, List);
        Tap(eLM_PanelHeroSelect, List);
        Play(1.2);
        Assert.Equal(0, ((RectTransform)Part(eLM_PanelHeroSelect, List + "/Scroll View")).SizeDelta.Y);
        Tap(eLM_PanelHeroSelect, Dynamic + "BtnClose");
        Assert.Empty(HeroPhotoMgr.Instance.m_listPohot);

        Tap(eLM_PanelMain, Dynamic + "BG/Btn_GameStart");
        PlayUntil(() => CMapMgr.Get() != null);
    }

    [Fact]
    public void The_chest_opens_and_both_results_lead_to_the_town()
    {
        LogIn(new ResultModule(), new ResultFailModule());
        Lua("returns = 0; require('shared.messages').listen('user:action_open_maincity', function() returns = returns + 1 end)");
        for (var round = 1; round <= 2; round++)
        {
            Open(eLM_PanelResult);
            Tap(eLM_PanelResult, Dynamic + "BoxRoot/UnOpen");
            Assert.True(Part(eLM_PanelResult, Dynamic + "BoxRoot/ItemRoot").SceneObject.ActiveInHierarchy);
            Tap(eLM_PanelResult, Dynamic + "BoxRoot/Mask");
            Assert.Equal((false, round), (Module(eLM_PanelResult).IsShow(), (int)Lua("return returns")!));
        }
        Open(eLM_PanelResultFail);
        Tap(eLM_PanelResultFail, Dynamic + "BtnQuit");
        Assert.Equal((false, false, 3),
            (Module(eLM_PanelResultFail).IsShow(), ZorvGame.Client.Inst()!.m_uiResInit!.IsShow(), (int)Lua("return returns")!));
    }

    [Fact]
    public void Rewards_float_the_bar_fills_and_the_developers_bar_answers()
    {
        var loading = new LoadingMoudle();
        LogIn(new GetRewardModule(), new FightModule(), loading);
        var rewards = Part(eLM_PanelGetReward, "panel/dynamic");
        Open(eLM_PanelGetReward);
        Play(0.7);
        Assert.Equal(["reward_1(Clone)", "reward_2(Clone)"], Flying());
        Play(1);
        Assert.Empty(Flying());
        Open(eLM_PanelGetReward);
        LayoutMgr.Instance.ClosePanel(eLM_PanelGetReward);
        Play(1);
        Assert.Equal((4, 0), (rewards.ChildCount, Flying().Length));

        Open(eLM_PanelFight);
        Part(eLM_PanelFight, Dynamic + "top/gm").SceneObject.Active = true;
        Frames(2);
        Tap(eLM_PanelFight, Dynamic + "top/gm/btnCd");
        Assert.Equal((false, "冷却(√)"), (ZorvGame.Client.Inst()!.m_cd, Shown(eLM_PanelFight, Dynamic + "top/gm/btnCd/Text")));

        Open(eLM_PanelLoading);
        loading.SetSilderProcess(0, 5);
        Play(1);
        loading.SetSilderProcess(0, 0.2f);
        Play(1);
        Assert.Equal("预加载数据:100%", Shown(eLM_PanelLoading, Dynamic + "ProcessText"));

        string[] Flying()
        {
            var icons = Enumerable.Range(0, rewards.ChildCount).Select(rewards.Child);
            return [.. icons.Where(icon => icon.SceneObject.Active).Select(icon => icon.Name)];
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_new_hero_s_panel_takes_a_click_only_after_its_reveal(bool fadesAnew)
    {
        LogIn();
        Open(eLM_PanelGetHero);
        Tap(eLM_PanelGetHero, Dynamic + "click");
        PlayUntil(() => Part(eLM_PanelGetHero, Dynamic + "tips").SceneObject.Active);
        Play(1.2);
        Assert.Equal((true, false, "A new hero joins you!"), (Module(eLM_PanelGetHero).IsShow(), CameraMgr.Instance.m_cam.Enabled,
            Shown(eLM_PanelGetHero, Dynamic + "content/GerHeroText")));
        Tap(eLM_PanelGetHero, Dynamic + "click");
        if (fadesAnew)
        {
            Play(0.3);
            MaskMgr.Instance.ShowFadeOutEffect(null, 1);
        }
        Play(1.2);
        Assert.Equal((false, true, 0),
            (Module(eLM_PanelGetHero).IsShow(), CameraMgr.Instance.m_cam.Enabled, HeroPhotoMgr.Instance.m_listPohot.Count));

        // Clearing the timers starts their ids again, so the panel's old id may now be somebody else's.
        CFrameTimeMgr.Instance.ClearAllEvents();
        Open(eLM_PanelGetHero);
        CFrameTimeMgr.Instance.ClearAllEvents();
        var stranger = CFrameTimeMgr.Instance.RegisterEvent(1000, () => { });
        LayoutMgr.Instance.ClosePanel(eLM_PanelGetHero);
        Assert.NotNull(CFrameTimeMgr.Instance.GetEventData(stranger));
    }

    [Fact]
    public void A_script_drives_the_building_battle_s_panel()
    {
        const LogicModuleIndex Index = eLM_PanelSLGBuildingBattle;
        const string Team = Dynamic + "bottom_center/team_left/";
        LogIn();
        Lua("""
            panel = ZorvGame.LayoutMgr.Instance:OpenPanel(ZorvGame.LogicModuleIndex.eLM_PanelSLGBuildingBattle)
            panel:SetTeamInfo("Wren", 1, true)
            panel:SetHP(0.25, 0.5, true)
            panel:SetBtnExitGameListener(function() error("this listener was replaced") end)
            panel:SetBtnExitGameListener(function() panel:ShowBattleResult(false) end)
            panel:BGMaskFadeOut(0.1)
            """);
        Play(0.2);
        var bar = Part(Index, Team + "hp_slider").Get<Slider>()!;
        var trail = Part(Index, Team + "hp_slider/hp_deficiency_slider").Get<Slider>()!;
        Assert.Equal((0.25f, true, "Wren", "The raiders"), (bar.Value, trail.Value is > 0.25f and < 1, Shown(Index, Team + "name_text"),
            Shown(Index, Dynamic + "bottom_center/team_right/name_text")));
        Tap(Index, Dynamic + "btn_exit_game");
        Assert.Equal((true, false), (Part(Index, Dynamic + "center/defeat_tab_status").SceneObject.Active,
            Part(Index, Dynamic + "center/victory_tab_status").SceneObject.Active));
    }
}
