using Client.Resources;
using Client.Resources.Dependent;
using Engine;
using Engine.Content;
using Engine.Objects;
using Protocol.Files;

namespace ZorvGame;

/// <summary>One asset of the fight game with its bundle. NewResourceMgr owns it, and shares it between all who ask for its name.</summary>
class Resource(ResInfo info)
{
    /// <summary>The seconds for which a released resource is kept.</summary>
    public const float CACHE_TIME = 5;

    /// <summary>The address for a direct download. It is used only while Client.UseLocalAB is set.</summary>
    public readonly string? m_fullUrl = AddressOf(info.strUrl, GlobleConfig.m_downLoadType);

    /// <summary>The callbacks that wait for the load to end.</summary>
    public readonly List<Action<Resource?>> m_loadedEvent = [];

    public eResourceState m_state;

    /// <summary>The progress of the load, from 0 to 1.</summary>
    public float m_fDownLoadProcess;

    /// <summary>The seconds left until a released resource is destroyed.</summary>
    public float m_fCache = CACHE_TIME;

    protected AssetBundle? m_assertBundle;
    protected byte[]? m_byte;

    readonly List<string> m_dpResource = [];
    byte[]? m_wwwByte;
    AssetRequest? _preparation;
    EngineObject? _obj;
    bool _ownsBundle;

    public ResInfo m_resInfo => info;
    public int m_ref { get; private set; }

    /// <summary>Unlike m_state, this is reliable for light maps too.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>OnLoadedLogic and the callbacks have run, so the resource is ready for use.</summary>
    public bool IsAnnounced { get; private set; }

    public bool IsLoaded() => m_state == eResourceState.eRS_Loaded;

    public int AddRef() => ++m_ref;

    public int SubRef() => --m_ref;

    public void ResetCacheTime() => m_fCache = CACHE_TIME;

    /// <summary>Counts the time of a loaded resource down, and returns whether it has run out.</summary>
    public bool UpdatingCacheTime(float seconds)
    {
        if (!IsLoaded()) return false;
        m_fCache -= seconds;
        return m_fCache < 0;
    }

    // ---- loading

    /// <summary>Takes the result of a direct download. Before the game runs, that is only its bytes.</summary>
    public virtual bool SetResource(BundleDownload? download)
    {
        if (download == null) return false;
        if (GlobleConfig.m_gameState == eGameState.Game) SetResourceWithAssetBundle(download.OpenBundle(), isOwn: true);
        else m_wwwByte = download.Bytes;
        return true;
    }

    /// <param name="isOwn">The bundle doesn't come from DPResMgr, so the resource unloads it itself.</param>
    public void SetResourceWithAssetBundle(AssetBundle? bundle, bool isOwn = false)
    {
        m_assertBundle = bundle;
        _ownsBundle = isOwn;
    }

    public void SetResourceWithObject(EngineObject? asset) => _obj = asset;

    /// <summary>Records names of DPResourceMgr that are released together with this resource.</summary>
    public void SetDPResource(params IEnumerable<string> names) => m_dpResource.AddRange(names);

    /// <summary>Ends the load. A failed resource holds nothing.</summary>
    public void EndLoad(bool succeeded)
    {
        m_state = succeeded ? eResourceState.eRS_Loaded : eResourceState.eRS_NoFile;
        m_fDownLoadProcess = 1;
        if (!succeeded) ReleaseContent();
    }

    /// <summary>Decodes the asset in the background, so that OnLoadedLogic and the callbacks find it ready.</summary>
    public void Prepare() => _preparation = m_assertBundle?.LoadLater(info.strName, AssetType);

    public bool IsPrepared => _preparation?.IsDone != false;

    /// <summary>The type that is prepared. By default it is the template, or whatever else has the resource's name.</summary>
    protected virtual Type AssetType => typeof(EngineObject);

    /// <summary>Called once the bundle has loaded. A subclass reads its assets here.</summary>
    public virtual bool OnLoadedLogic() => true;

    /// <summary>Tells the listeners, once, that the load has succeeded or failed.</summary>
    public void OnLoadedEvent()
    {
        if (m_state is not (eResourceState.eRS_Loaded or eResourceState.eRS_NoFile)) return;
        IsAnnounced = true;
        foreach (var listener in m_loadedEvent) Tell(listener);
        m_loadedEvent.Clear();
    }

    /// <summary>Runs one callback. An exception is logged, so that the other callbacks still run.</summary>
    public void Tell(Action<Resource?> listener)
    {
        try
        {
            if (!IsDestroyed) listener(this);
        }
        catch (Exception e)
        {
            Log.Error("fight", $"A callback for the resource '{info.strName}' failed", e);
        }
    }

    // ---- using

    /// <summary>
    /// The asset that is named like the resource. If the bundle lacks it, that is logged. If SetResourceWithObject gave
    /// an asset of another type, this throws.
    /// </summary>
    public T? GetAsset<T>() where T : EngineObject
    {
        if (m_assertBundle == null) return (T?)_obj;
        if (m_assertBundle.Contains(info.strName, typeof(T))) return m_assertBundle.Load<T>(info.strName);
        Log.Error("fight", $"The bundle {info.GetAssetBundlePath()} has no {typeof(T).Name} named '{info.strName}'");
        return null;
    }

    /// <summary>A new copy of the resource's template, or null if it has none.</summary>
    public virtual SceneObject? InstantiateSceneObject(Transform? parent)
    {
        if (m_assertBundle == null && _obj == null) return null;
        if ((m_assertBundle != null ? GetAsset<SceneObject>() : _obj as SceneObject) is { } template) return template.Copy(parent);
        Debuger.LogWarning("实例化失败：" + info.strName);
        return null;
    }

    /// <summary>Writes the downloaded bytes into the data folder. The old file stays if that fails.</summary>
    public bool SaveToDisk()
    {
        try
        {
            var path = Fence.Writing(GlobleConfig.GetPersistentPath_File() + info.strUrl);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            WholeFile.Write(path, m_wwwByte ?? throw new IOException($"nothing has been downloaded for '{info.strUrl}'"));
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("fight", "磁盘空间不足或文件异常，请清理空间后重启游戏:" + e.Message);
            return false;
        }
    }

    // ---- ending

    public virtual void Destroy()
    {
        m_state = eResourceState.eRS_Destroy;
        IsDestroyed = true;
        ReleaseContent();
    }

    void ReleaseContent()
    {
        if (_ownsBundle) BundleFile.Unload(m_assertBundle);
        else if (m_assertBundle is not null) DPResMgr.GetInstance().UnLoadInFightGame(info.GetAssetPath(), info.GetAssetBundlePath());
        m_assertBundle = null;
        m_byte = null;
        m_wwwByte = null;
        foreach (var name in m_dpResource) DPResourceMgr.Instance.Remove(name);
        m_dpResource.Clear();
    }

    public static string? AddressOf(string path, eDownLoadType source) => source switch
    {
        eDownLoadType.WWW => GlobleConfig.GetFileServerPath() + path,
        eDownLoadType.StreamingAssetsPath => GlobleConfig.GetStreamingPath() + path,
        eDownLoadType.PersistentDataPath => GlobleConfig.GetPersistentPath() + path,
        eDownLoadType.None when Fence.HasFile(GlobleConfig.GetPersistentPath_File() + path) => GlobleConfig.GetPersistentPath() + path,
        eDownLoadType.None => GlobleConfig.GetStreamingPath() + path,
        _ => null,
    };
}
