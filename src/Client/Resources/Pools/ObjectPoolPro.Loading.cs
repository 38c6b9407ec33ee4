using Client.Common;
using Client.Common.Containers;
using Client.Diagnostics;
using Client.Script;
using Engine;
using Engine.Content;
using Engine.Drawing;
using Engine.Objects;
using Engine.Videos;

namespace Client.Resources.Pools;

// Loads, at once or queued. A queued load first waits, then is in flight, and then runs the callbacks of its path.
// Each queue is a map with a list of its keys in the order of their arrival.
sealed partial class ObjectPoolPro
{
    /// <summary>
    /// A load's callback starts the load again. After this many failures of a path its callbacks are dropped, so that the retries end.
    /// </summary>
    internal const int MostFailures = 3;

    /// <summary>The value is null for an open that could not be started.</summary>
    public Dictionary<string, BundleRequest?> assetbundle_create_request_dic = [];
    public List<string> assetbundle_create_request_keys = [];
    public Dictionary<string, AssetRequest?> assetbundle_request_dic = [];
    public List<string> assetbundle_request_keys = [];
    public Dictionary<string, AssetRequest?> resource_request_dic = [];
    public List<string> resource_request_keys = [];
    public Dictionary<string, ABCreate> ab_create_wait_dic = [];
    public List<string> ab_create_wait_keys = [];
    public Dictionary<string, AssetBundle> ab_wait_dic = [];
    public List<string> ab_wait_keys = [];
    public List<string> rc_wait_list = [];

    readonly HashSet<string> _waitingPaths = [];              // the paths of rc_wait_list
    readonly Dictionary<string, List<Callback?>> obj_callback_dic = [];
    readonly Dictionary<string, List<Callback?>> ab_callback_dic = [];
    readonly Dictionary<string, int> m_retry_hash = [];     // failures by object path or bundle file; never reset

    // ---- starting loads

    /// <summary>Opens a bundle now or queues it. A synchronous open that fails doesn't call back.</summary>
    public void UpdateAssetBundle(string pkg_name, string path, bool is_syn, Callback? call_back)
    {
        if (is_syn)
        {
            if (Open(pkg_name, path, true).assetBundle is not { } bundle) return;
            KeepFirst(path, bundle);
            call_back?.Invoke();
            return;
        }
        if (!assetbundle_create_request_dic.ContainsKey(path) && ab_create_wait_dic.TryAdd(path, new(pkg_name, path)))
            ab_create_wait_keys.Add(path);
        AddAbCallBack(path, call_back);
    }

    public void AddCreateAssetBundleReq(ABCreate data)
    {
        if (assetbundle_create_request_dic.ContainsKey(data.path)) return;
        assetbundle_create_request_dic[data.path] = Open(data.pkg_name, data.path, false).assetbundleRequest;
        assetbundle_create_request_keys.Add(data.path);
    }

    Load Open(string package, string path, bool is_syn)
    {
        var file = BundleFile.NameOf(path);
        if (!HasAssetBundle(path) && AssetUpdateManager.GetAssetInfo(package, file) is { } info) BundleAt(path).File = info;
        return new Load(package, file, is_syn);
    }

    /// <summary>
    /// A synchronous open may overtake a queued one. The bundle that was stored first has the objects, so the other one is closed.
    /// </summary>
    void KeepFirst(string path, AssetBundle bundle)
    {
        if (GetAssetBundle(path) == null) AddAssetBundle(path, bundle);
        else BundleFile.Unload(bundle);
    }

    /// <summary>Does nothing at all if the bundle holds no asset of that name.</summary>
    public void UpdateObjPoolFromBundle(AssetBundle ab, string obj_path, bool is_syn, Callback? call_back)
    {
        var name = Path.GetFileName(obj_path);
        if (!ab.Contains(name)) return;
        if (is_syn)
        {
            FinishNow(obj_path, ab.Load(name, AssetType(ab, name)), call_back);
            return;
        }
        if (!assetbundle_request_dic.ContainsKey(obj_path) && ab_wait_dic.TryAdd(obj_path, ab)) ab_wait_keys.Add(obj_path);
        AddObjCallBack(obj_path, call_back);
    }

    public void AddAssetBundleReq(string obj_path, AssetBundle ab)
    {
        if (assetbundle_request_dic.ContainsKey(obj_path)) return;
        var name = Path.GetFileName(obj_path);
        assetbundle_request_dic[obj_path] = ab == null ? null : ab.LoadLater(name, AssetType(ab, name));
        assetbundle_request_keys.Add(obj_path);
    }

    public void UpdateObjPoolFromResource(string obj_path, bool is_syn, Callback? call_back)
    {
        if (is_syn)
        {
            FinishNow(obj_path, BuiltIn.Load(obj_path, AssetType(null, obj_path)), call_back);
            return;
        }
        if (!resource_request_dic.ContainsKey(obj_path) && _waitingPaths.Add(obj_path)) rc_wait_list.Add(obj_path);
        AddObjCallBack(obj_path, call_back);
    }

    public void AddResourceReq(string obj_path)
    {
        if (resource_request_dic.ContainsKey(obj_path)) return;
        resource_request_dic[obj_path] = BuiltIn.LoadLater(obj_path, AssetType(null, obj_path));
        resource_request_keys.Add(obj_path);
    }

    /// <summary>Does nothing; scripts still call it.</summary>
    public void UpdateObjPoolFromEditor(string obj_path) { }

    void FinishNow(string obj_path, EngineObject? asset, Callback? call_back)
    {
        if (asset == null)
        {
            Debuger.LogError(obj_path + " load failed,please check assets !");
            return;
        }
        AddObject(obj_path, asset);
        call_back?.Invoke();
    }

    /// <summary>
    /// One picture file is both a sprite and a texture, so the pool says which it wants. Without a bundle the asset is a built-in one.
    /// </summary>
    Type AssetType(AssetBundle? bundle, string name) => m_pool_key switch
    {
        POOL_TYPE.Texture or POOL_TYPE.CityBubble => typeof(Sprite),
        POOL_TYPE.RawTexture => typeof(Texture),
        POOL_TYPE.SpriteAtlas => typeof(SpriteAtlas),
        POOL_TYPE.Video => typeof(VideoClip),
        POOL_TYPE.Atlas when bundle?.Contains(name, typeof(Sprite)) ?? BuiltIn.Contains(name, typeof(Sprite)) => typeof(Sprite),
        _ => typeof(EngineObject),
    };

    /// <summary>Whether the bundle, or one of its objects, waits for a load or is being loaded.</summary>
    bool ObjInRequest(string ab_path)
    {
        if (assetbundle_create_request_dic.ContainsKey(ab_path) || ab_create_wait_dic.ContainsKey(ab_path)) return true;
        if (_bundles.GetValueOrDefault(ab_path) is not { } bundle) return false;
        foreach (var path in bundle.Objects)
            if (ab_wait_dic.ContainsKey(path) || assetbundle_request_dic.ContainsKey(path) || _waitingPaths.Contains(path)
                || resource_request_dic.ContainsKey(path)) return true;
        return false;
    }

    // ---- callbacks

    void AddObjCallBack(string path, Callback? call_back) => obj_callback_dic.GetOrCreate(path).Add(call_back);

    void AddAbCallBack(string path, Callback? call_back) => ab_callback_dic.GetOrCreate(path).Add(call_back);

    /// <summary>The stored list, or a new one that is not stored.</summary>
    public List<Callback?> GetObjCallBack(string path) => obj_callback_dic.GetValueOrDefault(path) ?? [];

    public List<Callback?> GetAbCallBack(string path) => ab_callback_dic.GetValueOrDefault(path) ?? [];

    public void ClearObjCallBack(string path) => obj_callback_dic.Remove(path);

    public void ClearAbCallBack(string path) => ab_callback_dic.Remove(path);

    /// <summary>Counts one more failure, and returns the new count.</summary>
    public int AddRetryCount(string obj_path) => m_retry_hash[obj_path] = m_retry_hash.GetValueOrDefault(obj_path) + 1;

    void RunCallbacks(Dictionary<string, List<Callback?>> waiting, string path, int failures = 0)
    {
        if (!waiting.Remove(path, out var callbacks)) return;
        if (failures > MostFailures)
        {
            ResMgr.GiveUpSafeLoads(m_pool_key, path);
            return;
        }
        for (var i = 0; i < callbacks.Count; i++) callbacks[i].CallAll($"the load of '{path}'");
    }

    // ---- the queue step

    /// <summary>Starts waiting loads, up to the limit in flight for each kind, and finishes those that are done. Once a frame.</summary>
    internal void Step(int limit)
    {
        while (ab_create_wait_keys.Count > 0 && assetbundle_create_request_keys.Count < limit)
        {
            var path = TakeFirst(ab_create_wait_keys);
            if (!ab_create_wait_dic.Remove(path, out var data)) continue;
            if (HasAssetBundle(path)) RunCallbacks(ab_callback_dic, path);
            else AddCreateAssetBundleReq(data);
        }
        while (ab_wait_keys.Count > 0 && assetbundle_request_keys.Count < limit)
        {
            var path = TakeFirst(ab_wait_keys);
            if (ab_wait_dic.Remove(path, out var bundle)) AddAssetBundleReq(path, bundle);
        }
        while (rc_wait_list.Count > 0 && resource_request_keys.Count < limit)
        {
            var path = TakeFirst(rc_wait_list);
            _waitingPaths.Remove(path);
            AddResourceReq(path);
        }
        FinishDone(assetbundle_create_request_keys, assetbundle_create_request_dic,
            static (pool, path, request) => pool.FinishOpen(path, request?.Bundle));
        FinishDone(assetbundle_request_keys, assetbundle_request_dic,
            static (pool, path, request) => pool.FinishFromBundle(path, request?.Asset));
        FinishDone(resource_request_keys, resource_request_dic,
            static (pool, path, request) => pool.FinishFromResource(path, request?.Asset));
    }

    static string TakeFirst(List<string> keys)
    {
        var first = keys[0];
        keys.RemoveAt(0);
        return first;
    }

    /// <summary>Takes the requests that are done out of their queue, oldest first, and finishes each.</summary>
    void FinishDone<T>(List<string> keys, Dictionary<string, T?> requests,
        Action<ObjectPoolPro, string, T?> finish) where T : class, Engine.Routines.IRequest
    {
        for (var i = 0; i < keys.Count; i++)
        {
            var path = keys[i];
            if (requests.TryGetValue(path, out var request) && request is { IsDone: false }) continue;
            keys.RemoveAt(i--);
            requests.Remove(path);
            finish(this, path, request);
        }
    }

    void FinishOpen(string path, AssetBundle? bundle)
    {
        if (bundle != null) KeepFirst(path, bundle);
        else Log.Error(ResMgr.Channel, "get assete bundle error path = " + path);
        RunCallbacks(ab_callback_dic, path, bundle != null ? 0 : AddRetryCount(BundleFile.NameOf(path)));
    }

    void FinishFromBundle(string path, EngineObject? asset)
    {
        if (asset is SceneObject template) ZVUtil.ResetShader(template);
        if (asset == null) Log.Error(ResMgr.Channel, "get obj from assetbundle error path = " + path);
        FinishQueued(path, asset);
    }

    void FinishFromResource(string path, EngineObject? asset)
    {
        if (asset == null) Debuger.Log("get obj from resources error path = " + path);
        FinishQueued(path, asset);
    }

    void FinishQueued(string path, EngineObject? asset)
    {
        if (asset != null) AddObject(path, asset);
        RunCallbacks(obj_callback_dic, path, asset != null ? 0 : AddRetryCount(path));
    }
}
