namespace ZorvGame;

/// <summary>A presentation that loads and shows a battle's scene, but has no models for its creatures and skills.</summary>
sealed class SceneViews : PlainViews
{
    public override CViewBase CreateSceneView() => CViewObjectMgr.Instance.Add(new CViewScene());

    public override void LoadScene(CViewBase scene, int sceneId, Action? loaded, int[]? heroIds, int[]? monsterIds, bool earlyCallback) =>
        SceneMgr.Instance.LoadScene(sceneId, loaded, heroIds, monsterIds, earlyCallback);

    public override byte[]? GetStaticData(CViewBase scene) => SceneMgr.Instance.GetStaticData();

    public override byte[]? GetHeightData(CViewBase scene) => SceneMgr.Instance.GetHeightData();

    public override void SetBgm(CViewBase scene, bool play) => SceneMgr.Instance.SetBgm(play);

    /// <summary>Also takes the loading panel away, since no battle panels open in its place.</summary>
    public override void FadeOutMask()
    {
        Client.Inst()?.m_gameinit?.OnPreloadEnd();
        Client.Inst()?.m_uiResInit?.ShowPanel(false);
        MaskMgr.Instance.ShowFadeOutEffect(null, 1);
    }
}
