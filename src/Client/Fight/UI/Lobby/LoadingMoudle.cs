/*
 * Passes progress and text on to the loading panel, and drops both while m_ui is null.
 */
namespace ZorvGame;

sealed class LoadingMoudle() : PanelModule<UIPanelLoading>(LogicModuleIndex.eLM_PanelLoading)
{
    /// <summary>The type has no effect.</summary>
    public void SetSilderProcess(int type, float value) => m_ui?.SetProSlider(value);

    public void SetSliderText(string text) => m_ui?.SetText(text);
}
