namespace ZorvGame;

/// <summary>The registry of the presentation's managers. The host steps it each frame, and a reload keeps it.</summary>
sealed class GameClientMgr : SingletonManager<GameClientMgr>
{
    /// <summary>The managers, in the order in which they are initialised and stepped.</summary>
    static readonly (string Name, Func<bool, BaseSingleton> Create, bool IsStepped)[] s_managers =
    [
        ("mtManager", CViewObjectMgr.CreateInstance, true),
        ("res", NewResourceMgr.CreateInstance, true),
        ("resFac", ResourceFactory.CreateInstance, false),
        ("dpRes", DPResourceMgr.CreateInstance, true),
        ("shader", ShaderMgr.CreateInstance, true),
        ("scene", SceneMgr.CreateInstance, true),
        ("slg_scene", SLGSceneMgr.CreateInstance, true),
        ("entity_mgr", EntityMgr.CreateInstance, true),
        ("layout", LayoutMgr.CreateInstance, true),
        ("gui", GUIMgr.CreateInstance, true),
        ("event", CTimeEventMgr.CreateInstance, true),
        ("camera", CameraMgr.CreateInstance, true),
        ("sound", SoundMgr.CreateInstance, true),
        ("effect", CEffectMgr.CreateInstance, true),
        ("TimelineManager", TimelineManager.CreateInstance, true),
        ("HeroPhoto", HeroPhotoMgr.CreateInstance, true),
        ("Texture", TextureMgr.CreateInstance, false),
        ("Video", MaskMgr.CreateInstance, false),
        ("Films", VideoMgr.CreateInstance, false),
        ("Keys", KeyMgr.CreateInstance, false),
        ("Chat", ChatMgr.CreateInstance, true),
        ("Guide", GuideMgr.CreateInstance, false),
        ("CGameTimeMgr", CGameTimeMgr.CreateInstance, true),
    ];

    bool m_Destory;

    /// <summary>A battle is being torn down. An effect that still begins is silent.</summary>
    public bool IsStopping => m_Destory;

    public void InitClientLogic()
    {
        foreach (var (name, create, isStepped) in s_managers) AddSingleton(name, create(isStepped));
        Init();
    }

    public override void Update(float fTime, float fDTime)
    {
        base.Update(fTime, fDTime);
        FinishStop();
    }

    /// <summary>Requests the teardown of a battle's views and effects for the end of the next frame step.</summary>
    public void Stop() => m_Destory = true;

    /// <summary>
    /// Runs a requested teardown now. A battle's start calls this first, or the teardown would take the new battle's views.
    /// </summary>
    public void FinishStop()
    {
        if (!m_Destory) return;
        try
        {
            UnClientLogice();
        }
        finally
        {
            m_Destory = false;
        }
    }

    /// <summary>Destroys the battle's views and effects. The managers stay registered for the next battle.</summary>
    public void UnClientLogice()
    {
        CViewObjectMgr.Instance.Destroy();
        CEffectMgr.Instance.Destroy();
        TextureMgr.Instance.ReleaseDestroyedTargets();
        ResourceFactory.Instance.Destroy();
    }
}
