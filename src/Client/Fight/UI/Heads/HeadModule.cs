using Engine.Drawing;
using Engine.Objects;

namespace ZorvGame;

/// <summary>Owns the panel of the head bars. It lies at the top of the scene, because the battle camera draws it.</summary>
sealed class HeadModule() : PanelModule<UIPanelHead>(LogicModuleIndex.eLM_PanelHead)
{
    internal static HeadModule? Current => LayoutMgr.Instance?.GetLogicModule<HeadModule>(LogicModuleIndex.eLM_PanelHead);

    protected override Transform? GetRoot() => null;

    /// <summary>Also true while a cutscene hides the open panel, so that whoever closes all panels reaches it.</summary>
    public override bool IsShow() => m_View != null && (m_ViewShowStatus || base.IsShow());

    /// <summary>A new head object; null for a type without a template.</summary>
    public Transform? Create(eShowHeadType type) => m_ui?.Create(type);

    public void SetPanelActive(bool active) => m_ui?.SetPanelActive(active);

    public void ChangeRenderCam(Camera? camera) => m_ui?.ChangeRenderCam(camera);

    public void ChangePlaneDis(float distance) => m_ui?.ChangePlaneDis(distance);

    public void ResetCamAndDis() => m_ui?.ResetCamAndDis();

    public void SetPlaneDistance(float distance) => m_ui?.SetPlaneDistance(distance);
}
