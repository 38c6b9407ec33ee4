using Engine.UI.Controls;

namespace ZorvGame;

/// <summary>The defeat panel. Leaving it returns to the city, as after a victory.</summary>
sealed class UIPanelResultFail : UIBase
{
    public override void Init()
    {
        base.Init();
        Require<Button>(Dynamic + "BtnQuit").Clicked += UIPanelResult.OnClickQuit;
    }
}
