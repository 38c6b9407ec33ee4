namespace ZorvGame;

/// <summary>Holds the area grid of the city's scene.</summary>
sealed class SLGSceneMgr : ServerSingleton<SLGSceneMgr>
{
    SceneDataResource? m_AreaGridData;

    public void SetAreaGridData(SceneDataResource? grid) => m_AreaGridData = grid;

    public byte[]? GetAreaGridData() => m_AreaGridData?.GetData();

    /// <summary>Does nothing: whoever loads the grid hands it over.</summary>
    public void LoadAreaGridData() { }
}
