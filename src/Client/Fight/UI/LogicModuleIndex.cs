/*
 * Numbers the panels for use as LayoutMgr's module keys; since resource ids derive from the
 * values, 17 giving 117, renumbering a member changes its resource.
 */
namespace ZorvGame;

/// <summary>The battle's panels. A panel's resource id is 100 more.</summary>
enum LogicModuleIndex
{
    eLM_None = 0,
    eLM_PanelMain = 1,
    eLM_PanelFight = 2,
    eLM_PanelJoyStick = 3,
    eLM_PanelItemTip = 4,
    eLM_PanelHead = 5,
    eLM_PanelLoading = 6,
    eLM_PanelResult = 7,
    eLM_PanelRotateTip = 8,
    eLM_PanelRoom = 9,
    eLM_PanelHeroSelect = 10,
    eLM_PanelResultFail = 11,
    eLM_PanelABTest = 12,
    eLM_PanelGetHero = 13,
    eLM_PanelGetReward = 14,
    /// <summary>
    /// LayoutMgr.CloseAllWidget leaves this one alone, whatever it is told to keep.
    /// </summary>
    eLM_PanelSlg = 15,
    eLM_PanelMask = 17,
    eLM_PanelSLGBuildingBattle = 18,
    eLM_Max = 250,
}
