using Engine;

namespace ZorvGame;

/// <summary>The lobby's room entry. There are no rooms to create or enter, so it only checks the number.</summary>
sealed class RoomModule() : PanelModule<UIPanelRoom>(LogicModuleIndex.eLM_PanelRoom)
{
    protected override void Init()
    {
        var panel = GetUI<UIPanelRoom>();
        panel.OnClickClose = static () => LayoutMgr.Instance.ClosePanel(LogicModuleIndex.eLM_PanelRoom);
        panel.OnClickEnter = () =>
        {
            if (CellText.ToInt(panel.GetRoomId()) < 1) Log.Error("fight", "房间Id不能为0");
        };
    }
}
