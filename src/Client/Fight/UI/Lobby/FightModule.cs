/*
 * Wires the fight panel's buttons: one flips the client's m_cd flag and rewrites its own label
 * from the result, another stops the game server. InitData shows the gm group only when the server
 * manager's m_bPve is set.
 */
namespace ZorvGame;

/// <summary>The developers' bar above a battle. Its level button does nothing.</summary>
sealed class FightModule() : PanelModule<UIPanelFight>(LogicModuleIndex.eLM_PanelFight)
{
    protected override void Init()
    {
        var panel = GetUI<UIPanelFight>();
        UIEventListener.Get(panel.m_btnCd).onClick = _ =>
        {
            var host = Client.Inst()!;
            host.m_cd = !host.m_cd;
            panel.SetCdText(host.m_cd);
        };
        UIEventListener.Get(panel.m_btnCall).onClick = static _ => GameServerManager.Instance.Stop();
    }

    protected override void InitData() => m_ui!.SetGmVisible(GameServerManager.Instance.m_bPve);
}
