using Engine;

namespace Client.Resources.Dependent;

/// <summary>One bundle file that DPResMgr knows. Records are compared by identity, and a file has one live record at a time.</summary>
sealed class ABPackageInfo
{
    /// <summary>The id of a bundle without a row in the bundle list.</summary>
    public const int NoId = -1;

    static readonly Dictionary<int, ABPackageInfo> id2PkgDic = [];
    static readonly Dictionary<string, ABPackageInfo> path2PkgDic = [];

    public readonly string pkg_name;

    /// <summary>The file's name inside its package, with its ending.</summary>
    public readonly string obj_Path;

    /// <summary>The priority of its download: the highest that anybody has asked for.</summary>
    public int Priority { get; private set; } = BundleFile.Wished;

    public int ABId { get; private set; }
    public bool isDestoryed { get; private set; }

    public ABPackageInfo(string pkg_name, string obj_Path, int ABId)
    {
        this.pkg_name = pkg_name;
        this.obj_Path = obj_Path;
        this.ABId = ABId;
        RegisterId();
        if (!path2PkgDic.TryAdd(obj_Path, this)) Log.Error(DPResMgr.Channel, "DPResMgr ABPackageInfo 重复创建 已存在下载路径pkg:" + obj_Path);
    }

    public static ABPackageInfo? GetPackageByAssetName(string fileName) => path2PkgDic.GetValueOrDefault(fileName);

    public static ABPackageInfo? GetPackgeById(int id) => id2PkgDic.GetValueOrDefault(id);

    /// <summary>Gives the live records the ids that they have in a new bundle list.</summary>
    public static void Renumber(Func<ABPackageInfo, int> idOf)
    {
        id2PkgDic.Clear();
        foreach (var record in path2PkgDic.Values)
        {
            record.ABId = idOf(record);
            record.RegisterId();
        }
    }

    public ABPackageInfo Raised(int priority)
    {
        Priority = Math.Max(Priority, priority);
        return this;
    }

    public void Destory()
    {
        id2PkgDic.Remove(ABId);
        path2PkgDic.Remove(obj_Path);
        isDestoryed = true;
    }

    void RegisterId()
    {
        if (ABId != NoId && !id2PkgDic.TryAdd(ABId, this))
            Log.Error(DPResMgr.Channel, $"DPResMgr ABPackageInfo 重复创建  已存在id:{ABId} objPath:{obj_Path}");
    }
}
