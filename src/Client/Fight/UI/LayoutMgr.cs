namespace ZorvGame;

/// <summary>Owns the battle's panels. It loads none yet, and only closes those that it is handed.</summary>
sealed class LayoutMgr : ServerSingleton<LayoutMgr>
{
    public Dictionary<LogicModuleIndex, UIBase> Panels { get; } = [];

    /// <summary>The callback gets the numbers of loaded panels and of all.</summary>
    public void OnLoadFristUI(Action<int, int>? progress) => progress?.Invoke(1, 1);

    public void ShowPanel(LogicModuleIndex panel) => Panels.GetValueOrDefault(panel)?.ShowPanel(true);

    public void ClosePanel(LogicModuleIndex panel) => Panels.GetValueOrDefault(panel)?.ShowPanel(false);

    public void CloseAllWidget(LogicModuleIndex except)
    {
        foreach (var panel in Panels.Keys)
            if (panel != except) ClosePanel(panel);
    }

    public void OnFightGameEnd() { }
    public void ReplaceFont() { }
    public void OnReload() { }
    public void UnLoad() { }
}
