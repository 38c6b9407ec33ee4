using Client.Resources.Packs;
using Engine;
using Engine.Objects;
using static ZorvGame.eResourceState;

namespace ZorvGame;

/// <summary>
/// The fight game's loader. It keeps one resource for each asset name and counts its holders. Resources that are on the device and those
/// that need a download wait in two queues, each of which loads one at a time. Their assets are decoded in the background. The callbacks of
/// one finished resource run in each frame, in the order in which the files arrived. Main thread only.
/// </summary>
sealed class NewResourceMgr : ServerSingleton<NewResourceMgr>
{
    readonly record struct AsynResLoaded(Action<Resource?> call, Resource res);

    /// <summary>Lists the dependencies of resources whose m_bDepend is set. While it is null, they have none.</summary>
    public static BundleManifest? ABManifest { get; set; }

    readonly Queue<Resource> m_DelayQuestDownLoader = [];
    readonly Queue<Resource> m_DelayHasDownloadLoad = [];
    readonly Queue<Resource> m_DelayNotifyDownLoaded = [];
    readonly Dictionary<string, Resource> m_mapResource = [];
    readonly Dictionary<string, Resource> m_mapUnLoad = [];
    readonly List<Resource> m_tempDestoryResources = [];
    readonly List<AsynResLoaded> m_listResLoaded = [];
    DownLoadHelper m_downLoadHelper = null!, m_hasDownloadHelper = null!;

    public IReadOnlyCollection<Resource> InUse => m_mapResource.Values;

    /// <summary>The resources that wait for their delayed destruction.</summary>
    public IReadOnlyCollection<Resource> Released => m_mapUnLoad.Values;

    public override void Init()
    {
        var workers = new SceneObject("downLoadHelper") { SurvivesSceneSwitch = true };
        m_downLoadHelper = workers.Add<DownLoadHelper>();
        m_hasDownloadHelper = workers.Add<DownLoadHelper>();
    }

    /// <summary>Null if ResType has no class for the resource's type.</summary>
    public static Resource? NewResource(ResInfo info) => ResType.ClassOf(info.iType)?.Invoke(info);

    /// <summary>
    /// Adds a reference to the resource. The callback runs in a later frame, or at once with null if its type can't be loaded.
    /// </summary>
    public Resource? LoadResource(ResInfo info, Action<Resource?>? callback)
    {
        if ((GetResource(info.strName) ?? Enqueue(info)) is not { } resource)
        {
            Log.Error("fight", "res is null:" + info.strName);
            callback?.Invoke(null);
            return null;
        }
        if (callback == null) return resource;
        if (resource.IsAnnounced) m_listResLoaded.Add(new AsynResLoaded(callback, resource));
        else resource.m_loadedEvent.Add(callback);
        return resource;
    }

    /// <summary>Adds a reference to a resource that is loading, loaded or released but not yet destroyed. Null for any other.</summary>
    public Resource? GetResource(string name)
    {
        if (m_mapUnLoad.Remove(name, out var resource)) m_mapResource[name] = resource;
        else if (!m_mapResource.TryGetValue(name, out resource)) return null;
        resource.AddRef();
        return resource;
    }

    public bool Has(string name) => m_mapResource.ContainsKey(name) || m_mapUnLoad.ContainsKey(name);

    /// <summary>Releases one reference. Always returns false.</summary>
    public bool UnLoadResource(Resource? resource, bool atOnce)
    {
        if (resource == null || resource.SubRef() > 0 || !Forget(resource)) return false;
        resource.ResetCacheTime();
        if (atOnce) resource.Destroy();
        else m_mapUnLoad[resource.m_resInfo.strName] = resource;
        return false;
    }

    /// <summary>Destroys the released resources without waiting for their time, so that the next requests open their files anew.</summary>
    public void DestroyReleased()
    {
        var released = Released.ToArray();
        m_mapUnLoad.Clear();
        foreach (var resource in released) resource.Destroy();
    }

    public void OnDownLoadend(Resource resource)
    {
        if (GlobleConfig.m_gameState == eGameState.Game) resource.Prepare();
        m_DelayNotifyDownLoaded.Enqueue(resource);
    }

    /// <summary>Loads from the store's asset pack, bypassing the queues. False if there is no such pack.</summary>
    public bool DownloadGoogleResource(Resource resource, Action<Resource>? callback)
    {
        if (!GoogleAssetMgr.HasPackage("", ResInfo.PKG_NAME)) return false;
        GoogleAssetMgr.LoadAssetBundle("", ResInfo.PKG_NAME, resource.m_resInfo.GetAssetPath().Replace('/', '@'), null, bundle =>
        {
            resource.SetResourceWithAssetBundle(bundle, isOwn: true);
            if (resource.IsDestroyed) resource.Destroy();          // a second time, to unload the bundle that has just arrived
            else resource.EndLoad(bundle != null);
            callback?.Invoke(resource);
        });
        return true;
    }

    public override void Update(float fTime, float fDTime)
    {
        StepQueue(m_DelayQuestDownLoader, m_downLoadHelper);
        StepQueue(m_DelayHasDownloadLoad, m_hasDownloadHelper);
        if (m_DelayNotifyDownLoaded.TryPeek(out var arrived) && (arrived.IsDestroyed || arrived.IsPrepared))
        {
            m_DelayNotifyDownLoaded.Dequeue();
            if (!arrived.IsDestroyed) Announce(arrived);
        }
        for (var i = 0; i < m_listResLoaded.Count; i++) m_listResLoaded[i].res.Tell(m_listResLoaded[i].call);
        m_listResLoaded.Clear();

        foreach (var resource in m_mapUnLoad.Values)
            if (resource.UpdatingCacheTime(fDTime)) m_tempDestoryResources.Add(resource);
        foreach (var resource in m_tempDestoryResources)
            if (m_mapUnLoad.Remove(resource.m_resInfo.strName)) resource.Destroy();
        m_tempDestoryResources.Clear();
    }

    public override void Destroy()
    {
        m_DelayQuestDownLoader.Clear();
        m_DelayHasDownloadLoad.Clear();
        m_DelayNotifyDownLoaded.Clear();
        foreach (var resource in InUse.Concat(Released).ToArray()) resource.Destroy();
        m_mapResource.Clear();
        m_mapUnLoad.Clear();
        m_listResLoaded.Clear();
    }

    Resource? Enqueue(ResInfo info)
    {
        if (NewResource(info) is not { } resource) return null;
        resource.AddRef();
        DownLoadHelper.RequestDownloads(info);
        var queue = DownLoadHelper.CheckResNeedDownload(info, out _) ? m_DelayQuestDownLoader : m_DelayHasDownloadLoad;
        queue.Enqueue(resource);
        m_mapResource[info.strName] = resource;
        return resource;
    }

    /// <summary>A finished head leaves its queue in one frame, and the next load starts in the following one.</summary>
    void StepQueue(Queue<Resource> queue, DownLoadHelper worker)
    {
        if (!queue.TryPeek(out var head)) return;
        if (head.IsDestroyed || head.m_state is eRS_Loaded or eRS_NoFile) queue.Dequeue();
        else if (head.m_state == eRS_None)
        {
            head.m_state = eRS_Loading;
            worker.InitNewDownLoad(head, OnDownLoadend);
            if (ResPreloadChecker.GetInstance() is { } checker && SceneMgr.Instance.IsLoaded())
                checker.StatisticResId(head.m_resInfo.nResID);
        }
    }

    void Announce(Resource resource)
    {
        try
        {
            if (resource.IsLoaded() && GlobleConfig.m_gameState == eGameState.Game) resource.OnLoadedLogic();
        }
        catch (Exception e)
        {
            Log.Error("fight", $"The resource '{resource.m_resInfo.strName}' can't be read from its bundle", e);
            resource.EndLoad(succeeded: false);
        }
        // A failed resource leaves the maps before its listeners hear of it, so that the next request tries anew.
        if (!resource.IsLoaded()) Forget(resource);
        resource.OnLoadedEvent();
    }

    /// <summary>
    /// Takes a resource out of the maps. False for one that has failed or was destroyed: its name may belong to a newer one by now.
    /// </summary>
    bool Forget(Resource resource)
    {
        var name = resource.m_resInfo.strName;
        var map = m_mapUnLoad.ContainsKey(name) ? m_mapUnLoad : m_mapResource;
        return map.GetValueOrDefault(name) == resource && map.Remove(name);
    }
}
