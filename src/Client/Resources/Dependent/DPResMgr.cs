using Client.App;
using Client.Common;
using Client.Resources.Pools;
using Engine;
using Engine.Content;
using Engine.Objects;
using ZorvGame;
using static Client.Resources.Dependent.DPBundleInfo;

namespace Client.Resources.Dependent;

/// <summary>
/// Opens the fight game's bundles and counts their holders. A bundle of "prefabbundles" also holds the bundles of "basebundles" that
/// the bundle list names for it, one level deep. Main thread only.
/// </summary>
sealed partial class DPResMgr : Behaviour
{
    public const string Channel = Pools.ResMgr.Channel;
    public const string AssetBundleListName = "AssetBundleList.csv", Prefab2ABName = "Res2AB.csv";
    public const string DPPrefabPkg = "prefabbundles", DPBaseAssetPkg = "basebundles";

    /// <summary>The values of ABType in the bundle list.</summary>
    public const int HasDependencies = 1, IsDependency = 2;

    /// <summary>How many bundles may be opening at the same time.</summary>
    public const int MaxLoadCount = 5;

    static DPResMgr? instance;

    readonly Queue<LoadAssetInfo> ABLoadQueue = [];
    readonly List<LoadAssetInfo> loadingList = [];
    readonly Dictionary<ABPackageInfo, DPBundleInfo> allDPBundleDic = [];
    CsvMgr? _registry;
    CsvAssetBundleList csvBundleList = null!;
    CsvRes2AB csvPrefab2AB = null!;

    bool isInitFinish => _registry != null;

    /// <summary>The bundles that are held, open or not.</summary>
    public IReadOnlyCollection<DPBundleInfo> Held => allDPBundleDic.Values;

    public static DPResMgr GetInstance()
    {
        if (instance != null) return instance;
        instance = new SceneObject(nameof(DPResMgr)) { SurvivesSceneSwitch = true }.Add<DPResMgr>();
        instance.Init();
        return instance;
    }

    /// <summary>Takes the two bundle tables once the start-up download has finished, and again after each reload.</summary>
    public void Init()
    {
        if (!Const.IS_DOWNLOAD_FINISH || _registry == CsvMgr.Instance) return;
        _registry = CsvMgr.Instance;
        csvBundleList = _registry.GetCsv<CsvAssetBundleList>(eAllCSV.eAC_CsvAssetBundleList);
        csvPrefab2AB = _registry.GetCsv<CsvRes2AB>(eAllCSV.eAC_CsvRes2AB);
        if (allDPBundleDic.Count > 0) CarryOver();
    }

    /// <summary>Null before the start-up download has finished, and for a faulty row of the bundle list.</summary>
    /// <param name="resPath">The resource's asset path. If the tables name no bundle for it, the package
    /// and file name given here count.</param>
    /// <param name="priority">That of the downloads.</param>
    public ABDPCreateRequest? LoadInFightgame(string pkg_name, string resPath, string asset_name, bool is_syn,
        int priority = BundleFile.Urgent)
    {
        Init();
        if (!isInitFinish)
        {
            Log.Error(Channel, "加载fightgame资源时 初始化未完成");
            return null;
        }
        var record = csvPrefab2AB.m_Map.TryGetValue(resPath, out var row) ? RecordOf(row.ABId)
            : ABPackageInfo.GetPackageByAssetName(asset_name) ?? new ABPackageInfo(pkg_name, asset_name, ABPackageInfo.NoId);
        return record == null ? null : new ABDPCreateRequest(record.Raised(priority), is_syn);
    }

    /// <summary>Starts the downloads of the bundles that the tables name for an asset path, if a start-up isn't under way.</summary>
    public void RequestDownloads(string resPath, int priority)
    {
        Init();
        if (!Const.IS_DOWNLOAD_FINISH || !csvPrefab2AB.m_Map.TryGetValue(resPath, out var row)) return;
        foreach (var id in csvBundleList.m_map.GetValueOrDefault(row.ABId)?.DependentIds.Prepend(row.ABId) ?? [])
            if (PathOf(id) is [var package, var file, ..]) AssetUpdateManager.IsAssetDownloaded(package, file, true, priority);
    }

    public void UnLoadInFightGame(string resPath, string asset_name)
    {
        if (isInitFinish && csvPrefab2AB.m_Map.TryGetValue(resPath, out var row) && PathOf(row.ABId) is [_, var file, ..])
            asset_name = file;
        if (ABPackageInfo.GetPackageByAssetName(asset_name) is { } record) UnloadPackage(record);
        else Log.Error(Channel, "DPResMgr 卸载资源失败 资源未加载:" + asset_name);
    }

    public int GetABIdByAssetPath(string assetPath)
    {
        if (isInitFinish && csvPrefab2AB.m_Map.TryGetValue(assetPath, out var row)) return row.ABId;
        Log.Error(Channel, "DPResMgr 获取ABId失败  assetPath为:" + assetPath);
        return ABPackageInfo.NoId;
    }

    /// <summary>Always false: the main game's assets are never packed with dependencies.</summary>
    public bool Load(string objPath, out EngineObject? obj, Callback<EngineObject?>? callback, bool is_syn)
    {
        obj = null;
        return false;
    }

    /// <summary>Does nothing: held bundles outlive a reload, and Init notices the new tables.</summary>
    public void OnReload() { }

    // ---- for requests

    public void StartABDPRequest(ABDPCreateRequest request, bool is_syn) =>
        LoadPackage(request.GetPackageInfo(), is_syn, isDPPackage: false);

    public bool isABDPRequestDone(ABDPCreateRequest? request)
    {
        if (request == null)
        {
            Log.Error(Channel, "DPResMgr isABDPRequestDone 传入的request为null");
            return false;
        }
        var record = request.GetPackageInfo();
        if (!allDPBundleDic.TryGetValue(record, out var entry) || Failure(entry) != null) return true;
        if (entry.State != Stage.Open) return false;
        foreach (var dependency in entry.Dependencies)
            if (dependency.State != Stage.Open) return false;
        if (entry.Dependencies.Length == 0 && record.pkg_name is DPPrefabPkg or DPBaseAssetPkg)
            Log.Error(Channel,
                $"DPResMgr AssetBundleList {(csvBundleList.m_map.ContainsKey(record.ABId) ? "数据没有依赖包" : "查不到id")}:{record.ABId}");
        return true;
    }

    public AssetBundle? GetABDPRequestAssetBundle(ABDPCreateRequest request)
    {
        var record = request.GetPackageInfo();
        if (!allDPBundleDic.TryGetValue(record, out var entry))
        {
            Log.Error(Channel, "DPResMgr GetABDPRequestAssetBundle 找不到对应的bundleInfo:" + record.obj_Path);
            return null;
        }
        var failed = Failure(entry)?.Record;
        if (failed == null && entry.assetBundle != null) return entry.assetBundle;
        var reason = failed == null ? "it isn't open yet" : $"{failed.pkg_name}/{failed.obj_Path} is damaged, or no manifest lists it";
        Log.Error(Channel, $"DPResMgr GetABDPRequestAssetBundle 返回结果为null : {record.obj_Path} ({reason})");
        return null;
    }

    static DPBundleInfo? Failure(DPBundleInfo entry) =>
        entry.State == Stage.Failed ? entry : Array.Find(entry.Dependencies, static dependency => dependency.State == Stage.Failed);

    // ---- counting

    DPBundleInfo LoadPackage(ABPackageInfo record, bool is_syn, bool isDPPackage)
    {
        if (allDPBundleDic.TryGetValue(record, out var entry))
        {
            entry.AddRef();
            foreach (var needed in entry.Dependencies.Append(entry))
                if (needed.State == Stage.Failed) Open(needed, is_syn);
            return entry;
        }
        entry = new DPBundleInfo(record);
        allDPBundleDic[record] = entry;
        if (!isDPPackage && csvBundleList.m_map.TryGetValue(record.ABId, out var row))
            entry.Dependencies = [.. row.DependentIds.Select(RecordOf).OfType<ABPackageInfo>()
                .Select(needed => LoadPackage(needed.Raised(BundleFile.Urgent), is_syn, isDPPackage: true))];
        Open(entry, is_syn);
        return entry;
    }

    void UnloadPackage(ABPackageInfo record)
    {
        if (!allDPBundleDic.TryGetValue(record, out var entry))
        {
            Log.Error(Channel, "DPResMgr 卸载AB包失败 未找到AB包:" + record.obj_Path);
            return;
        }
        entry.DecRef();
        if (!entry.NeedDelete()) return;
        allDPBundleDic.Remove(record);
        record.Destory();
        foreach (var dependency in entry.Dependencies) UnloadPackage(dependency.Record);
    }

    ABPackageInfo? RecordOf(int id) =>
        PathOf(id) is [var package, var file, ..]
            ? ABPackageInfo.GetPackageByAssetName(file) ?? new ABPackageInfo(package, file, id)
            : null;

    /// <summary>The package and the file name of a row of the bundle list.</summary>
    string[] PathOf(int id)
    {
        var parts = csvBundleList.m_map.GetValueOrDefault(id)?.ResPath.Split('/') ?? [];
        if (parts.Length == 0) Log.Error(Channel, "DPResMgr AssetBundleList 查不到id:" + id);
        else if (parts.Length != 2) Log.Error(Channel, "AssetBundleList 中的ResPath有问题:" + string.Join('/', parts));
        return parts;
    }

    /// <summary>
    /// After a reload, gives the held bundles their ids in the new tables, and requests the downloads again that the reload has dropped.
    /// </summary>
    void CarryOver()
    {
        ABPackageInfo.Renumber(record =>
            csvBundleList.m_list.Find(row => row.ResPath == $"{record.pkg_name}/{record.obj_Path}")?.ABId ?? ABPackageInfo.NoId);
        foreach (var entry in allDPBundleDic.Values)
            if (entry.State == Stage.Downloading) Open(entry, is_syn: false);
    }

    // ---- opening

    void Open(DPBundleInfo entry, bool is_syn)
    {
        var package = entry.Record.pkg_name;
        var file = entry.Record.obj_Path;
        if (AssetUpdateManager.GetAssetInfo(package, file) == null) entry.Arrive(null);
        else if (!AssetUpdateManager.IsAssetDownloaded(package, file, true, entry.Record.Priority)) AwaitDownload(entry, is_syn);
        else if (is_syn) entry.Arrive(new Load(package, file, true).assetBundle);
        else
        {
            entry.State = Stage.Opening;
            ABLoadQueue.Enqueue(new LoadAssetInfo(entry.Record));
        }
    }

    void AwaitDownload(DPBundleInfo entry, bool is_syn)
    {
        entry.State = Stage.Downloading;
        DynamicLoadHelp.DownLoadPrefabPath(entry.Record.pkg_name, entry.Record.obj_Path[..^AssetBundle.Ending.Length], () =>
        {
            if (entry.NeedDelete() || entry.State != Stage.Downloading) return;
            Log.RoutineError(Channel, "下载完回调");
            Open(entry, is_syn);
        });
    }

    protected override void Step()
    {
        for (var i = 0; i < loadingList.Count; i++)
        {
            var (record, request) = loadingList[i];
            if (request is { IsDone: false }) continue;
            loadingList.RemoveAt(i--);
            if (record.isDestoryed) BundleFile.Unload(request?.Bundle);
            else if (allDPBundleDic.TryGetValue(record, out var entry)) entry.Arrive(request?.Bundle);
            else Log.Error(Channel, "DPResMgr ab包dic中找不到包信息:" + record.obj_Path);
        }
        if (!Const.IS_DOWNLOAD_FINISH || !isInitFinish) return;
        Init();
        for (var free = MaxLoadCount - loadingList.Count; free > 0 && ABLoadQueue.TryDequeue(out var item); free--)
        {
            var record = item.packageInfo;
            if (!record.isDestoryed)
                loadingList.Add(item with { ABCreateRequest = new Load(record.pkg_name, record.obj_Path, false).assetbundleRequest });
        }
    }
}
