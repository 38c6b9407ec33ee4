using System.Collections;
using Client.App;
using Client.Common;
using Client.Common.Containers;
using Client.Diagnostics;
using Client.Resources.Pools;
using Engine.Content;
using Engine.Objects;

namespace Client.Resources.Older;

/// <summary>
/// Places templates of the package "asset_bundle", or built-in ones, and pools them. When the pool is full, it releases a template without
/// an active copy, and destroys that template's copies. Main thread only.
/// </summary>
static class PrefabCtrl
{
    public const string m_pkg_name = "asset_bundle";
    const int m_object_pool_size = 60;

    static readonly ObjectPool<string, SceneObject> m_template_pool =
        new(m_object_pool_size) { HandleRemove = RemovePrefab, CanRemove = CanRemovePrefab };
    static readonly Dictionary<string, BetterList<SceneObject>> m_tran_hash = [];          // the copies of each template
    static readonly Dictionary<string, List<Callback<SceneObject?>>> s_call_back_dict = [];
    static readonly HashSet<string> s_not_exist_list = [];

    /// <summary>The pool lasts as long as the process. Fetches that a reload has interrupted are dropped.</summary>
    public static void Init() => s_call_back_dict.Clear();

    public static void UnInit() { }

    /// <summary>
    /// Places a copy of the template under the parent and gives it to the callback. Returns false if there is none now; one that has
    /// to be downloaded is placed when it arrives.
    /// </summary>
    public static bool LoadPrefab(Transform? trans_parent, string path, Callback<SceneObject>? callback)
    {
        if (trans_parent == null) return false;
        if (!TryGetTemplate(path, out var template)) trans_parent.SceneObject.Add<DynamicLoadPrefab>().SetPrefab(path, callback);
        if (template == null) return false;

        var copy = template.Copy(trans_parent);
        var copies = m_tran_hash.GetOrCreate(path);
        for (var i = copies.size - 1; i >= 0; i--)
            if (copies[i] == null) copies.RemoveAt(i);
        copies.Add(copy);
        if (!m_template_pool.ContainsKey(path)) m_template_pool.AddObject(path, template);
        ObjInstantian.Place(copy.Transform, trans_parent, Path.GetFileName(path), default);
        callback?.Invoke(copy);
        return true;
    }

    /// <summary>
    /// Calls back with the template itself, after its download if need be. It never calls back for a path that has no template.
    /// </summary>
    public static void DownloadPrefab(string path, Callback<SceneObject?> callback)
    {
        if (s_not_exist_list.Contains(path)) return;
        if (s_call_back_dict.TryGetValue(path, out var waiting))
        {
            if (!waiting.Contains(callback)) waiting.Add(callback);
            return;
        }
        s_call_back_dict[path] = [callback];
        Fetch(path);
    }

    static void Fetch(string path)
    {
        if (!TryGetTemplate(path, out var template))
        {
            DynamicLoadPrefabHelp.DownLoadPrefabPath(m_pkg_name, path, () => Fetch(path));
            return;
        }
        if (!s_call_back_dict.Remove(path, out var callbacks)) return;
        if (template != null)
        {
            foreach (var callback in callbacks) callback.CallAll(template, $"the template '{path}'");
        }
        else if (!AssetUpdateManager.HasAssetKey(m_pkg_name, ResourceManager.BundleOf(path))) s_not_exist_list.Add(path);
    }

    /// <summary>
    /// Returns false if the template's bundle has to be downloaded first, and requests it. For a template that
    /// doesn't exist, it returns true with null.
    /// </summary>
    static bool TryGetTemplate(string path, out SceneObject? template)
    {
        template = null;
        if (m_template_pool.GetObject(path, ref template)) return true;
        template = null;
        var file = ResourceManager.BundleOf(path);
        if (!AssetUpdateManager.HasAssetKey(m_pkg_name, file))
        {
            template = BuiltIn.Load<SceneObject>(path);
            return true;
        }
        if (!AssetUpdateManager.IsAssetDownloaded(m_pkg_name, file, true, BundleFile.Urgent)) return false;
        if (OpenBundle(path, file) is not { } bundle) return true;
        template = ResourceManager.MainAsset(bundle) as SceneObject;
        BundleFile.Unload(bundle, withObjects: false);
        return true;
    }

    /// <summary>Asks the scripts first: a handler of the message may stop it and supply the bundle itself.</summary>
    static AssetBundle? OpenBundle(string path, string file)
    {
        var s_param = new Hashtable { ["asset_bundle_path"] = path.Replace('/', '%') };
        var answer = MsgManager.BroadcastWithReturn("ResourceManager:LoadAssetBundle", s_param);
        if (!answer.m_is_cut) return ResourceManager.LoadAssetBundleFormLocal(m_pkg_name, file);
        if ((answer.m_ret as AssetBundle).OrNull() is { } bundle) return bundle;
        Debuger.LogError("[Dynamic Resources Load Empty]: " + path);
        return null;
    }

    public static bool CanRemovePrefab(string path, SceneObject obj)
    {
        if (!m_tran_hash.TryGetValue(path, out var copies)) return true;
        for (var i = 0; i < copies.size; i++)
            if (copies[i] != null && copies[i].Active) return false;
        return true;
    }

    public static void RemovePrefab(string path, SceneObject obj)
    {
        if (!m_tran_hash.Remove(path, out var copies))
        {
            Debuger.LogError("[RemovePrefab error. Not exist list.]: " + path);
            return;
        }
        for (var i = 0; i < copies.size; i++)
            if (copies[i] != null) copies[i].Destroy();
    }

    /// <summary>Cancels the placing of every template that the object still waits for.</summary>
    public static void StopLoadPrefab(Transform? parent_root)
    {
        while (parent_root != null && parent_root.Get<DynamicLoadPrefab>() is { } waiter)
        {
            waiter.StopSetPrefab();
            waiter.DestroyNow();
        }
    }
}
