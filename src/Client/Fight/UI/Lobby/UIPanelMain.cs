/*
 * Wires three buttons of the main menu. Two ask LayoutMgr to open another panel; the start button
 * only dispatches the StartGame event, so starting is left to its listeners. StartGame uses no
 * panel state and can be called without one.
 */
using Engine.UI.Controls;

namespace ZorvGame;

/// <summary>The lobby's main menu.</summary>
sealed class UIPanelMain : UIBase
{
    public override void Init()
    {
        base.Init();
        Require<Button>(Dynamic + "BG/Btn_GameStart").Clicked += StartGame;
        Require<Button>(Dynamic + "Btn_RoomBtn").Clicked += static () => LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelRoom);
        Require<Button>(Dynamic + "BG/Btn_SelectHero").Clicked +=
            static () => LayoutMgr.Instance.OpenPanel(LogicModuleIndex.eLM_PanelHeroSelect);
    }

    /// <summary>Starts the default stage with the default hero.</summary>
    public static void StartGame() => FG_EventSystemMgr.Instance.DispatchEvent(FG_GameEvent.StartGame, new StartGamePara(0));
}
