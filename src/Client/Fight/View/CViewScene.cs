namespace ZorvGame;

/// <summary>The view of a battle's scene. Its end unloads the scene.</summary>
sealed class CViewScene : CViewBase
{
    public CViewScene() : base(eMtType.MtScene) => SceneMgr.Instance.AddViewScene(this);

    public override void Destroy()
    {
        base.Destroy();
        SceneMgr.Instance.UnLoadFromCViewScene(this);
    }
}
