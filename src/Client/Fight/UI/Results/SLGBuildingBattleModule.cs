namespace ZorvGame;

/// <summary>Gives scripts the panel of a building battle. Its operations do nothing while the panel isn't loaded.</summary>
sealed class SLGBuildingBattleModule() : PanelModule<UIPanelSLGBuildingBattle>(LogicModuleIndex.eLM_PanelSLGBuildingBattle)
{
    public void SetBtnExitGameListener(Action? listener) => m_ui?.SetBtnExitGameListener(listener);
    public void SetBtnExitGameVisible(bool visible) => m_ui?.SetBtnExitGameVisible(visible);
    public void SetTeamInfo(string name, int textureId, bool isLeft) => m_ui?.SetTeamInfo(name, textureId, isLeft);
    public void SetHP(float hp, float deficiencyDuration, bool isLeft) => m_ui?.SetHP(hp, deficiencyDuration, isLeft);
    public void ShowBattleResult(bool isWin) => m_ui?.ShowBattleResult(isWin);
    public void BGMaskFadeOut(float duration) => m_ui?.BGMaskFadeOut(duration);
    public void BGMaskFadeIn(float duration) => m_ui?.BGMaskFadeIn(duration);
}
