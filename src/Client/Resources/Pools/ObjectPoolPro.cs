using System.Text;
using Client.App;
using Client.Common;
using Client.Diagnostics;
using Client.UI.Framework;
using Engine;
using Engine.Content;
using Engine.Objects;
using UserList = Client.Resources.Pools.BetterList<Engine.Objects.SceneObject?>;

namespace Client.Resources.Pools;

/// <summary>
/// One named pool of loaded assets, with the bundles that they come from and the scene objects that use each bundle.
/// When it outgrows its capacity it releases the least recently used bundles that its rule allows.
/// A bundle path has "/" and no ending. An object path is the bundle path, or the bundle's folder, "/" and an asset's name.
/// Paths are compared exactly. Scripts read and write the public fields. Main thread only.
/// </summary>
sealed partial class ObjectPoolPro(string pool_key, string pkg_name, int max_size, bool can_remove, int rate)
{
    /// <summary>Answers whether the bundle may be removed.</summary>
    public delegate bool CheckFunc(string key, UserList trans_list);

    /// <summary>Deals with the users of a bundle that is being removed.</summary>
    public delegate void HandFunc(string key, UserList trans_list);

    public delegate void OnObjectDeleteDelegate(string path);

    /// <summary>A user list is swept of destroyed objects whenever it has grown by this many.</summary>
    const int SweepInterval = 64;

    // Counters for diagnostics, shared by all pools.
    public static int UpdateSizeCount;
    public static int CheckCanRemoveCount;

    public string m_pool_key = pool_key;
    public string m_pkg_name = pkg_name;

    /// <summary>An addition trims the pool down to this number of objects.</summary>
    public int m_max_size = max_size;

    /// <summary>ClearAllUnusedObj trims the pool down to this number of objects.</summary>
    public int m_min_size = max_size / 2;

    /// <summary>Whether additions trim the pool at all.</summary>
    public bool m_can_remove = can_remove;

    /// <summary>The least number of additions between two trims.</summary>
    public int m_update_rate = rate;

    public HandFunc remove_func = DefaultRemoveTrans;
    public CheckFunc check_can_remove = DefaultCheckRemove;

    /// <summary>Whether a trim spares the bundles of open windows. The rule may still let them go otherwise.</summary>
    internal bool KeepsOpenWindows { get; init; }

    readonly ObjectPoolNew<string, EngineObject> m_obj_pool = new(max_size);

    /// <summary>By bundle path. No entry is ever removed.</summary>
    readonly Dictionary<string, PooledBundle> _bundles = [];

    /// <summary>The bundle path of each object path that has been asked for.</summary>
    readonly Dictionary<string, string> obj_assetbundle_hash = [];

    int cur_update_seq;             // additions since the last trim

    /// <summary>Raised for every object path of a bundle that is deleted, pooled or not.</summary>
    public event OnObjectDeleteDelegate? OnObjectDeleted;

    public void SetCanRemove(bool can_remove) => m_can_remove = can_remove;

    /// <summary>Does nothing; scripts still call it.</summary>
    public void SetPoolMaxSize() { }

    public void AddWhiteList(string ab_path) => BundleAt(ab_path).IsSpared = true;

    public void RemoveWhiteList(string ab_path) => _bundles.GetValueOrDefault(ab_path)?.IsSpared = false;

    // ---- users

    /// <summary>Counts an object as a user of the bundle. Unlike RemoveTrans, it lower-cases the path.</summary>
    public void AddTrans(string path, SceneObject obj)
    {
        var users = UsersOf(ResMgr.StringToLower(path));
        if (users.size % SweepInterval == 0) Sweep(users);
        users.Add(obj);
    }

    /// <summary>Forgets the users that have been destroyed.</summary>
    public void Sweep()
    {
        foreach (var bundle in _bundles.Values)
            if (bundle.Users != null) Sweep(bundle.Users);
    }

    static void Sweep(UserList users)
    {
        for (var i = users.size - 1; i >= 0; i--)
            if (users[i] == null) users.RemoveAt(i);
    }

    public void RemoveTrans(string path, SceneObject obj) => _bundles.GetValueOrDefault(path)?.Users?.Remove(obj);

    /// <summary>A closed window lies in the hidden layer. One that is only inactive is still open, as the town's are in a battle.</summary>
    bool HasOpenWindow(string ab_path)
    {
        var users = UsersOf(ab_path);
        for (var i = 0; i < users.size; i++)
            if (users[i].OrNull() is { } window && window.Layer != ZVUIWindow.GetUIHideLayer()) return true;
        return false;
    }

    UserList UsersOf(string ab_path) => BundleAt(ab_path).Users ??= new();

    // ---- objects and bundles

    PooledBundle BundleAt(string path)
    {
        if (_bundles.TryGetValue(path, out var known)) return known;
        var bundle = new PooledBundle();
        _bundles.Add(path, bundle);
        return bundle;
    }

    /// <summary>Registers an object path under its bundle. Every object must be registered before it is added.</summary>
    public void UpdateAbObjHash(string ab_path, string obj_path)
    {
        UsersOf(ab_path);
        if (obj_assetbundle_hash.TryGetValue(obj_path, out var known) && known == ab_path) return;
        var objects = BundleAt(ab_path).Objects;
        if (!objects.Contains(obj_path)) objects.Add(obj_path);
        obj_assetbundle_hash.TryAdd(obj_path, ab_path);
    }

    string GetAbNameByObjName(string obj_path) => obj_assetbundle_hash[obj_path];

    /// <summary>A hit makes the object the most recently used one.</summary>
    public bool GetObject(string name, out EngineObject? obj)
    {
        obj = null;
        if (m_obj_pool.GetObject(name, ref obj)) return true;
        obj = null;
        return false;
    }

    public bool ContainsObj(string name) => m_obj_pool.ContainsKey(name);

    public int GetUsedSize() => m_obj_pool.GetUsedSize();

    /// <summary>The pool's own map, not a copy.</summary>
    public Dictionary<string, EngineObject> GetObjectHash() => m_obj_pool.GetObjectHash();

    public void AddObject(string name, EngineObject obj)
    {
        m_obj_pool.AddObject(name, obj);
        cur_update_seq++;
        if (!m_can_remove || cur_update_seq < m_update_rate || GetUsedSize() <= m_max_size) return;
        cur_update_seq = 0;
        UpdatePoolObjSize(GetAbNameByObjName(name));
    }

    public bool HasAssetBundle(string path) => _bundles.GetValueOrDefault(path)?.Opened is not null;

    public AssetBundle? GetAssetBundle(string path) => _bundles.GetValueOrDefault(path)?.Opened;

    /// <summary>A bundle that was stored under the path before is not unloaded.</summary>
    public void AddAssetBundle(string path, AssetBundle ab) => BundleAt(path).Opened = ab;

    // ---- release

    /// <summary>Trims the pool to its capacity, oldest bundles first, but spares the bundle at add_path.</summary>
    public void UpdatePoolObjSize(string add_path)
    {
        UpdateSizeCount++;
        Trim(m_max_size, spared: add_path, showDebug: false);
    }

    /// <summary>Trims the pool to its minimum. It tries to release the oldest bundle even if the pool is small enough.</summary>
    public void ClearAllUnusedObj() => Trim(m_min_size, spared: null, showDebug: true);

    /// <summary>Only what is unused goes, while UnLoad and ClearObj follow the rule alone: scripts close windows with them.</summary>
    void Trim(int size, string? spared, bool showDebug)
    {
        var keys = m_obj_pool.KeyList;
        for (var i = 0; i < keys.Count; i++)
        {
            var bundle = GetAbNameByObjName(keys[i]);
            if (bundle == spared || KeepsOpenWindows && HasOpenWindow(bundle)) continue;
            var countBefore = keys.Count;
            DeleteObj(bundle, showDebug);
            if (GetUsedSize() <= size) return;
            if (keys.Count < countBefore) i--;          // another key has moved into this place
        }
    }

    /// <summary>Releases every registered bundle that DeleteObj allows to go.</summary>
    public void ClearObj() => ClearObj(withAssets: false);

    void ClearObj(bool withAssets)
    {
        foreach (var (path, bundle) in _bundles.ToArray())
            if (bundle.Users != null) DeleteObj(path, showDebug: false, withAssets);
    }

    /// <summary>
    /// Releases what it can, and destroys the assets too, so that nobody keeps old ones through a reload. The pool stays usable, and keeps
    /// the bundles that have visible users or pending loads.
    /// </summary>
    public void UnInit()
    {
        foreach (var bundle in _bundles.Values) bundle.IsSpared = false;
        ClearObj(withAssets: true);
    }

    /// <summary>Releases a bundle with its users and objects, unless the pool's rule keeps it or one of its loads is pending.</summary>
    public void DeleteObj(string ab_path, bool showDebug) => DeleteObj(ab_path, showDebug, withAssets: false);

    void DeleteObj(string ab_path, bool showDebug, bool withAssets)
    {
        if (!CanRemove(ab_path) || ObjInRequest(ab_path)) return;
        RemoveObj(ab_path, withAssets);
        if (showDebug) Log.RoutineError(ResMgr.Channel, "移除资源:" + ab_path);
        DropObjects(ab_path);
    }

    bool CanRemove(string path)
    {
        CheckCanRemoveCount++;
        if (_bundles.GetValueOrDefault(path) is not { Users: { } users } bundle) return true;
        return !bundle.IsSpared && check_can_remove.AskOr(false, (path, users), static (check, e) => check(e.path, e.users));
    }

    void RemoveObj(string path, bool withAssets = false)
    {
        if (_bundles.GetValueOrDefault(path) is not { Users: { } users } bundle)
        {
            Debuger.LogError("[RemovePrefab error. Not exist list.]: " + path);
            return;
        }
        remove_func.CallEach((path, users), static (call, e) => call(e.path, e.users));
        CloseBundle(path, withAssets);
        bundle.Users = null;
    }

    /// <summary>
    /// Closes a bundle. By default its assets live on until nothing refers to them, because the pool can't know who shows them: a script
    /// may have put a picture anywhere. The garbage collector then frees them, also on the GPU.
    /// </summary>
    internal void CloseBundle(string path, bool withAssets = false)
    {
        try
        {
            BundleFile.Unload(GetAssetBundle(path), withAssets);
        }
        finally
        {
            _bundles.GetValueOrDefault(path)?.Opened = null;
        }
    }

    void DropObjects(string ab_path)
    {
        if (_bundles.GetValueOrDefault(ab_path)?.Objects is not { } paths) return;
        for (var i = 0; i < paths.Count; i++)
        {
            m_obj_pool.DeleteObject(paths[i]);
            foreach (var listener in Delegate.EnumerateInvocationList(OnObjectDeleted))
            {
                try
                {
                    listener(paths[i]);
                }
                catch (Exception e)
                {
                    Log.Error(ResMgr.Channel, $"A listener failed when '{paths[i]}' left the pool '{m_pool_key}'", e);
                }
            }
        }
    }

    /// <summary>True when no user is alive and active in the hierarchy.</summary>
    public static bool DefaultCheckRemove(string key, UserList tran_list)
    {
        for (var i = 0; i < tran_list.size; i++)
            if (tran_list[i].OrNull() is { ActiveInHierarchy: true }) return false;
        return true;
    }

    /// <summary>Destroys the users at the end of the frame; until then their tag marks them as gone.</summary>
    public static void DefaultRemoveTrans(string key, UserList tran_list)
    {
        for (var i = 0; i < tran_list.size; i++)
        {
            var user = tran_list[i];
            if (user == null) continue;
            user.Destroy();
            user.Tag = Const.TagToDestroyed;
            tran_list[i] = null;
        }
    }

    /// <summary>
    /// At a reload: takes the bundles that are still in use, with their users, objects and registrations, from the pool that
    /// this one replaces. The old pool's pending loads are dropped, because their callers are gone.
    /// </summary>
    internal void TakeOver(ObjectPoolPro old)
    {
        foreach (var request in old.assetbundle_create_request_dic.Values) BundleFile.Unload(request?.Bundle);
        foreach (var (path, bundle) in old._bundles) _bundles[path] = bundle;
        foreach (var (path, bundle) in old.obj_assetbundle_hash) obj_assetbundle_hash[path] = bundle;
        foreach (var path in old.m_obj_pool.KeyList) m_obj_pool.AddObject(path, old.GetObjectHash()[path]);
        ClearObj();
    }

    /// <summary>
    /// Releases the open bundles whose files have changed, whatever the pool's rule says. Visible users stay as they are.
    /// </summary>
    internal void ReleaseOutdated()
    {
        foreach (var (path, bundle) in _bundles.ToArray())
        {
            if (bundle is not { Opened: not null, File: { } file }) continue;
            var isCurrent = AssetUpdateManager.GetAssetInfo(file.m_pkg_name, file.m_asset_name)?.m_md5 == file.m_md5
                && !AssetUpdateManager.WasDamaged(file);
            if (isCurrent) continue;
            if (DefaultCheckRemove(path, UsersOf(path))) RemoveObj(path);
            else CloseBundle(path);
            DropObjects(path);
        }
    }

    /// <summary>Appends a report of the pool's objects, users and bundles, in UTF-8.</summary>
    public void PrintPoolData(Stream fs)
    {
        var report = new StringBuilder($"\n池子名:{m_pool_key}\n");
        foreach (var path in GetObjectHash().Keys) report.Append($"\tprefab名字:{path}\n");
        report.Append($"存储的transform数量:{m_pool_key}\n");
        foreach (var (path, bundle) in _bundles)
            if (bundle.Users != null) report.Append($"\ttrans名字: {path} 数量为: {bundle.Users.size}\n");
        report.Append($"AssetBundle列表:{m_pool_key}\n");
        foreach (var (path, bundle) in _bundles)
            if (bundle.Opened is not null) report.Append($"\t 包名为 :{path}\n");
        fs.Write(Encoding.UTF8.GetBytes(report.ToString()));
    }
}
