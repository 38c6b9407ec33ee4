using Client.Common.Containers;
using Engine.Objects;
using ObjectCallback = Client.Common.Callback<Engine.Objects.EngineObject?>;
using PlacedCallback = Client.Common.Callback<object?, Engine.Objects.Transform?>;

namespace Client.Resources.Pools;

// Loads that can be cancelled. Each returns a handle; a newer load that is given the handle as "last_load_param" cancels it.
// A cancelled load still fills the pool, but its callback never runs.
sealed partial class ResMgr
{
    /// <summary>The pending loads by pool name and bundle path, then by sequence number.</summary>
    static readonly Dictionary<(string Type, string Path), Dictionary<int, SafeLoadParam>> _safeLoadDict = [];

    static int _safeLoadSeq;

    public enum SafeLoadStatus { Loading, Interrupted, Finished, Failed }

    /// <summary>The callback may have run already when the call returns.</summary>
    public static SafeLoadParam SafeLoad(string type, string pkg_name, string path, ObjectCallback? call_back, bool is_syn,
        string? asset_name = "", SafeLoadParam? last_load_param = null)
    {
        last_load_param?.Cancel();
        var handle = new SafeLoadParam(_safeLoadSeq++, type, path, call_back);
        Load(type, pkg_name, path, handle.Finish, is_syn, asset_name);
        return handle;
    }

    static SafeLoadParam SafeLoadObj(ObjectPoolPro obj_pro, string path, PlacedCallback? call_back, object? param, SceneObject? parent,
        bool is_syn, string? asset_name, SafeLoadParam? last_load_param) =>
        SafeLoad(obj_pro.m_pool_key, obj_pro.m_pkg_name, StringToLower(path), AddChildCallBack(obj_pro, path, parent, param, call_back),
            is_syn, LowerName(asset_name), last_load_param);

    public static SafeLoadParam SafeLoadMusic(string name, ObjectCallback? callback) =>
        SafeLoad(POOL_TYPE.Music, s_pool_dic[POOL_TYPE.Music].m_pkg_name, MusicPath(name), callback, is_syn: false);

    public static SafeLoadParam SafeLoadAsset(string pool_key, string path, PlacedCallback? call_back, object? param, SceneObject? parent,
        SafeLoadParam? last_load_param = null, string? name = "", bool is_syn = false) =>
        SafeLoadObj(s_pool_dic[pool_key], path, call_back, param, parent, is_syn, name, last_load_param);

    public static SafeLoadParam SafeLoadMapAsset(string path, PlacedCallback? call_back, object? param, SceneObject? parent,
        SafeLoadParam? last_load_param = null, string? name = "") =>
        SafeLoadAsset(POOL_TYPE.Map, path, call_back, param, parent, last_load_param, name);

    public static SafeLoadParam SafeLoadPrefab(string path, PlacedCallback? call_back, object? param, SceneObject? parent,
        SafeLoadParam? last_load_param = null, string? name = "") =>
        SafeLoadAsset(POOL_TYPE.Prefab, path, call_back, param, parent, last_load_param, name);

    /// <summary>Unlike LoadLordNpc, it uses the pool "SLGCharactor" and that pool's package.</summary>
    public static SafeLoadParam SafeLoadLordNpc(string name, PlacedCallback? call_back, object? param, SceneObject? parent,
        bool low_level = false, SafeLoadParam? last_load_param = null) =>
        SafeLoadAsset(POOL_TYPE.SLGCharactor, LordPath(name, low_level, POOL_TYPE.SLGCharactor), call_back, param, parent, last_load_param,
            name, is_syn: true);

    /// <summary>Cancels the pending loads of a bundle, then offers it for release. Scripts call it on an instance.</summary>
    public void SafeUnload(string type, string path)
    {
        foreach (var form in (ReadOnlySpan<string>)[path, StringToLower(path)])
        {
            if (!_safeLoadDict.Remove((type, form), out var pending)) continue;
            foreach (var handle in pending.Values) handle.Cancel();
        }
        UnLoad(type, path);
    }

    /// <summary>
    /// A pool has stopped trying to load this path. Only handles with a failure callback are told; the others stay pending.
    /// </summary>
    internal static void GiveUpSafeLoads(string type, string path)
    {
        if (!_safeLoadDict.TryGetValue((type, path), out var pending)) return;
        foreach (var handle in pending.Values.ToArray()) handle.Fail();
    }

    /// <summary>The handle of one safe load.</summary>
    public sealed class SafeLoadParam
    {
        readonly int _seq;
        readonly string _type, _path;
        readonly ObjectCallback? _callBack;
        SafeLoadStatus _status = SafeLoadStatus.Loading;

        internal SafeLoadParam(int seq, string type, string path, ObjectCallback? call_back)
        {
            _seq = seq;
            _type = type;
            _path = path;
            _callBack = call_back;
            var pending = _safeLoadDict.GetOrCreate((type, path));
            pending.Add(seq, this);
        }

        public bool isDone => _status == SafeLoadStatus.Finished;

        /// <summary>Called in place of the load's callback when the pool gives the load up.</summary>
        internal Action? Failed { get; set; }

        public void SetStatus(SafeLoadStatus status) => _status = status;

        public void Cancel() => End(SafeLoadStatus.Interrupted);

        public void Finish(EngineObject? obj)
        {
            if (End(SafeLoadStatus.Finished)) _callBack?.Invoke(obj);
        }

        internal void Fail()
        {
            if (Failed != null && End(SafeLoadStatus.Failed)) Failed();
        }

        /// <summary>False if the load had ended before.</summary>
        bool End(SafeLoadStatus status)
        {
            if (_status != SafeLoadStatus.Loading) return false;
            _safeLoadDict.GetValueOrDefault((_type, _path))?.Remove(_seq);
            _status = status;
            return true;
        }
    }
}
