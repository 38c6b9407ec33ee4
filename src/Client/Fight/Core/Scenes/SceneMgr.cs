using Client.Presentation;
using Engine;
using Engine.Drawing.Lighting;

namespace ZorvGame;

/// <summary>Loads and unloads the scene of a battle: its model, grids, light map, music and preloads. Main thread only.</summary>
sealed partial class SceneMgr : ServerSingleton<SceneMgr>
{
    // The shares of the four steps in the progress.
    const float MODEL_PCT = 0.3f, SCENE_DATA_PCT = 0.1f, BGM_PCT = 0.2f, PRELOAD_PCT = 0.4f;

    readonly LoadProcess m_mapLoadProcess = new();
    readonly Queue<CViewScene> sceneQueue = [];
    readonly List<int> m_preLoadId = [];
    readonly List<Resource?> m_preLoadRes = [];
    readonly List<Resource?> static_resources = [];

    CsvSceneInfo? m_sceneInfo;
    NewEntity? m_ent;
    Resource? m_staticDynamic, m_heightDynamic, m_lightmap;
    SoundEntity? m_soundEnt;
    bool playBGM;
    bool m_bModelLoaded, m_bSceneDataLoaded, m_bBgmLoaded, m_bPreLoadLoaded;
    float ColorRestTime;

    public bool IsLoaded() => m_bModelLoaded && m_bSceneDataLoaded && m_bBgmLoaded && m_bPreLoadLoaded;

    /// <summary>The row of the scene that is loading or shown.</summary>
    public CsvSceneInfo? GetSceneData() => m_sceneInfo;

    public LoadProcess GetMapLoadProcess() => m_mapLoadProcess;

    public byte[]? GetStaticData() => (m_staticDynamic as SceneDataResource)?.GetData();

    public byte[]? GetHeightData() => (m_heightDynamic as SceneDataResource)?.GetData();

    /// <summary>The asset paths that a map needs, for scripts that download ahead. Grids and music are not among them.</summary>
    public static List<string> GetDownloadAssetListBySceneId(int mapId, int[]? heroIds) =>
        [.. ResourceWalk.ToDownload(mapId, heroIds)
            .Select(id => ResInfosResource.GetResInfoDict().GetValueOrDefault(id)?.GetAssetPath())
            .OfType<string>()];

    /// <summary>Linear fog between the two distances; none if both are 0.</summary>
    public static void SetFog(Color color, float start, float end)
    {
        Surroundings.Fog = start > 0 || end > 0;
        if (Surroundings.Fog)
        {
            Surroundings.FogColor = color;
            Surroundings.FogMode = FogMode.Linear;
            Surroundings.FogRange = (start, end);
        }
    }

    /// <summary>The music of a new scene is silent until this asks for it.</summary>
    public void SetBgm(bool play)
    {
        playBGM = play;
        m_soundEnt?.Stop(!play);
    }

    /// <summary>Loads a resource that is never released.</summary>
    public void LoadStaticRes(int resId) => static_resources.Add(ResourceFactory.Instance.LoadResource(resId, null));

    /// <summary>Darkens everything for these seconds, or for the time that is still left if that is longer.</summary>
    public void TweenGlobalColorDark(float duration)
    {
        ColorRestTime = Math.Max(duration, ColorRestTime);
        if (ColorRestTime > 0) GlobalColor.TweenGlobalColorDark();
    }

    public override void Update(float fTime, float fDTime)
    {
        if (ColorRestTime > 0)
        {
            ColorRestTime -= fDTime;
            if (ColorRestTime <= 0) GlobalColor.TweenGlobalColorDefault();
        }
        if (m_sceneInfo == null || IsLoaded()) return;
        var preloaded = 0f;
        foreach (var resource in m_preLoadRes) preloaded += (resource?.m_fDownLoadProcess ?? 0) / m_preLoadRes.Count;
        m_mapLoadProcess.fPercent = MODEL_PCT * (m_bModelLoaded ? 1 : m_ent?.GetLoadProcess() ?? 0)
            + SCENE_DATA_PCT * (m_bSceneDataLoaded ? 1 : m_staticDynamic?.m_fDownLoadProcess ?? 0)
            + BGM_PCT * (m_bBgmLoaded ? 1 : m_soundEnt?.GetLoadProcess() ?? 0)
            + PRELOAD_PCT * preloaded;
    }

    // ---- unloading

    public void AddViewScene(CViewScene view) => sceneQueue.Enqueue(view);

    /// <summary>Unloads the view's scene. Does nothing if a newer view has loaded its own scene since.</summary>
    public void UnLoadFromCViewScene(CViewScene view)
    {
        if (!sceneQueue.Contains(view)) return;
        sceneQueue.Dequeue();
        UnLoadScene(isDestory: true);
    }

    /// <param name="isDestory">The scene's model is removed too.</param>
    public void UnLoadScene(bool isDestory)
    {
        _load++;
        CViewObjectMgr.Instance.ClearDropCoins();
        while (sceneQueue.Count > 1) sceneQueue.Dequeue();
        if (isDestory) Remove(ref m_ent);
        Remove(ref m_soundEnt);
        foreach (var resource in m_preLoadRes.Concat([m_staticDynamic, m_heightDynamic, m_lightmap]))
            ResourceFactory.Instance.UnLoadResource(resource);
        m_staticDynamic = null;
        m_heightDynamic = null;
        m_lightmap = null;
        m_preLoadRes.Clear();
        m_preLoadId.Clear();
        m_sceneInfo = null;
        playBGM = false;
        m_bModelLoaded = false;
        m_bSceneDataLoaded = false;
        m_bBgmLoaded = false;
        m_bPreLoadLoaded = false;
        m_mapLoadProcess.fPercent = 0;
        ColorRestTime = 0;
        MAX_SIZE = 0;
        EntityMgr.Instance.ClearCache();
        GlobalColor.Reset();
    }

    static void Remove<T>(ref T? entity) where T : NewEntity
    {
        if (entity != null) EntityMgr.Instance.RemoveEntity(entity.m_hid, bCache: true);
        entity = null;
    }
}
