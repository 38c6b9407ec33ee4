/*
 * Finds the bar's objects by path and writes their state; FightModule attaches the clicks.
 */
using Engine.Objects;

namespace ZorvGame;

sealed class UIPanelFight : UIBase
{
    public SceneObject m_gmPanel = null!, m_btnLevel = null!, m_btnCd = null!, m_btnCall = null!;

    public override void Init()
    {
        base.Init();
        m_gmPanel = Top("gm");
        m_btnLevel = Top("gm/btnLevel");
        m_btnCd = Top("gm/btnCd");
        m_btnCall = Top("btnCall");

        SceneObject Top(string path) => Child(Dynamic + "top/" + path).SceneObject;
    }

    /// <summary>
    /// Takes the level and cooldown buttons with it, but not m_btnCall, which sits outside the gm
    /// group.
    /// </summary>
    public void SetGmVisible(bool visible) => m_gmPanel.Active = visible;

    public void SetCdText(bool cd) => UIItem.SetText(m_btnCd, "Text", cd ? "冷却(X)" : "冷却(√)");

    public void SetLevelText(int level) => UIItem.SetText(m_btnLevel, "Text", $"等级({level})");
}
