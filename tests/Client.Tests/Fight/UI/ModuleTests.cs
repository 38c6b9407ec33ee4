/*
 * Checks how panel modules load, show, close and release their panels. AddPanel writes a template
 * into a bundle, registers the resource and sets the factory for the module, all before
 * StartFightGame, which uses them. CountingPanel counts how often it is shown, and the number of
 * listeners in FG_EventSystemMgr tells whether a panel took its listener along when it went.
 */
using Client.Tests.Fight.Core;
using Xunit;
using ZorvGame;
using static ZorvGame.LogicModuleIndex;

namespace Client.Tests.Fight.UI;

public sealed class ModuleTests : FightTest
{
    sealed class CountingPanel : UIBase
    {
        public int Shows;

        public override void Init()
        {
            base.Init();
            // This lookup fails for a template without such a child, which the test of the broken
            // template relies on.
            Child("panel");
            Listen(FG_GameEvent.ShowTips, _ => { });
        }

        public override void InitData() => Shows++;
    }

    sealed class Module(LogicModuleIndex index) : PanelModule<CountingPanel>(index);

    [Theory]
    [InlineData("show", 1)]
    [InlineData("show hide", 0)]
    [InlineData("show hide show", 1)]
    [InlineData("show unload show", 1)]
    public void The_last_wish_counts_when_the_load_ends_and_a_reload_leaves_no_listener(string wishes, int shows)
    {
        AddPanel(eLM_PanelMain, """{ "name": "panel_1", "active": false, "children": [{ "name": "panel" }] }""");
        StartFightGame();
        var layout = LayoutMgr.Instance;
        // Taken while the panel is loaded, so the count includes its ShowTips listener. That is
        // why one less is expected after the last unload.
        var listeners = FG_EventSystemMgr.Instance.ListenerCount;
        var module = layout.GetLogicModule<Module>(eLM_PanelMain)!;
        layout.UnLoad();

        var opened = 0;
        module.m_OnOpenCallBack = () => opened++;
        // The wishes follow each other without a frame in between, so they meet a load that hasn't
        // ended. "show hide show" must therefore open the panel once, not twice.
        foreach (var wish in wishes.Split(' '))
            if (wish == "unload") module.UnLoad();
            else module.SetVisible(wish == "show");
        PlayUntil(() => module.m_bLoaded);
        Assert.Equal((shows, shows, shows > 0), (module.m_ui!.Shows, opened, module.IsShow()));

        layout.OnReload();
        layout.UnLoad();
        Assert.Equal(listeners - 1, FG_EventSystemMgr.Instance.ListenerCount);
        AssertNothingIsHeld();
    }

    [Fact]
    public void A_missing_or_broken_template_is_named_and_the_start_goes_on()
    {
        // The room gets a factory but no resource, so its load fails on number 109. The main
        // panel's resource 101 exists, but its template lacks the child that Init asks for.
        LayoutMgr.m_dicGameCreateMoudle[eLM_PanelRoom] = () => new Module(eLM_PanelRoom);
        AddPanel(eLM_PanelMain, """{ "name": "panel_1" }""");
        Expect("无法获取资源:109");
        Expect("UI资源加载失败:eLM_PanelRoom. The resource 109");
        Expect("The resource 101 doesn't fit its panel: The panel 'panel_1' has no child 'panel'");
        StartFightGame();

        Expect("VieweLM_PanelMain SetVisible失败");
        // A panel that failed to load still has a module, which just doesn't show. Where no module
        // was set up, the answer is null.
        Assert.False(LayoutMgr.Instance.OpenPanel(eLM_PanelMain)!.IsShow());
        Assert.Null(LayoutMgr.Instance.OpenPanel(eLM_PanelFight));
    }

    /// <summary>
    /// 200010 counts as event 10, while 300011 is event 11. The sign matters too: -10 closes
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(10, false)]
    [InlineData(200_010, false)]
    [InlineData(300_011, true)]
    [InlineData(-10, true)]
    public void The_level_event_10_of_any_stage_closes_the_panels(int id, bool staysOpen)
    {
        AddPanel(eLM_PanelMain, """{ "name": "panel_1", "active": false, "children": [{ "name": "panel" }] }""");
        StartFightGame();
        var module = LayoutMgr.Instance.OpenPanel(eLM_PanelMain)!;
        FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.EventID, id);
        Assert.Equal(staysOpen, module.IsShow());
    }

    void AddPanel(LogicModuleIndex index, string template)
    {
        WriteBundle("fightgame", $"fightgame/panel_{(int)index}", content: template);
        AddResource(100 + (int)index, $"panel_{(int)index}");
        LayoutMgr.m_dicGameCreateMoudle[index] = () => new Module(index);
    }
}
