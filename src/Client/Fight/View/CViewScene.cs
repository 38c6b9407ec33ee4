namespace ZorvGame;

/// <summary>The view of a battle's scene. Its end unloads the scene.</summary>
sealed class CViewScene : CViewBase
{
    public CViewScene() : base(eMtType.MtScene) => SceneMgr.Instance.AddViewScene(this);

    public void Create(int mapId, Action? loaded, int[]? roleCsvId, int[]? npcCsvId, bool earlyCallback) =>
        SceneMgr.Instance.LoadScene(mapId, loaded, roleCsvId, npcCsvId, earlyCallback);

    /// <summary>Loads only the scene's preloads.</summary>
    public void CreateRes(int mapId, Action? loaded) => SceneMgr.Instance.LoadRescoue(mapId, loaded);

    public void SetBgm(bool play)
    {
        if (!GameServerManager.Instance.m_speedUpInLoading) SceneMgr.Instance.SetBgm(play);
    }

    public byte[]? GetStaticData() => SceneMgr.Instance.GetStaticData();

    public byte[]? GetHeightData() => SceneMgr.Instance.GetHeightData();

    public override void Destroy()
    {
        SceneMgr.Instance.UnLoadFromCViewScene(this);
        base.Destroy();
    }
}
