using System.Collections;
using Client.App;
using Client.Resources;
using Client.Resources.Dependent;
using Engine;
using Engine.Objects;
using Engine.Routines;

namespace ZorvGame;

/// <summary>
/// A worker of NewResourceMgr. It loads one resource at a time: it downloads the file, loads the dependencies, and opens the bundle.
/// </summary>
sealed class DownLoadHelper : Behaviour
{
    const string TooLate = "下次完成了，但是之前调用了销毁，此时不执行：";

    readonly Wait _coWaitLoadOver;
    Resource m_res = null!;
    Routine? _routine;
    BundleDownload? m_www;
    ABDPCreateRequest? _abRequest;          // holds a count in DPResMgr until the resource takes the bundle over
    bool _hasFailed;

    public DownLoadHelper() => _coWaitLoadOver = Wait.Until(() => m_res.IsDestroyed || _abRequest?.isDone() != false || GivesUpBundle());

    public bool m_bStart => _routine is { IsDone: false };

    /// <summary>
    /// Starts a load, and stops the previous one if that is still running. The callback isn't called for a
    /// resource that is destroyed meanwhile.
    /// </summary>
    public void InitNewDownLoad(Resource resource, Action<Resource> finished)
    {
        if (m_bStart) _routine!.Stop();
        Clear();
        m_res = resource;
        _hasFailed = false;
        _routine = StartRoutine(DownloadAssetBundle(finished));
    }

    /// <summary>Releases the download and the bundle request that the worker still holds.</summary>
    public void Clear()
    {
        m_www?.Dispose();
        if (_abRequest != null)
            DPResMgr.GetInstance().UnLoadInFightGame(m_res.m_resInfo.GetAssetPath(), m_res.m_resInfo.GetAssetBundlePath());
        m_www = null;
        _abRequest = null;
    }

    /// <summary>Whether the package "fightgame" lists the bundle and it isn't on the device. Starts no download.</summary>
    public static bool CheckResNeedDownload(ResInfo info, out bool hasAssetInfo)
    {
        var file = info.GetAssetBundlePath();
        hasAssetInfo = AssetUpdateManager.GetAssetInfo(ResInfo.PKG_NAME, file) != null;
        return IsMissing(file);
    }

    /// <summary>Starts all downloads for the resource, so that they run while it waits for its turn.</summary>
    public static void RequestDownloads(ResInfo info)
    {
        DPResMgr.GetInstance().RequestDownloads(info.GetAssetPath(), PriorityOf(info));
        var file = info.GetAssetBundlePath();
        if (Const.IS_DOWNLOAD_FINISH && IsMissing(file)) RequestBundle(file, PriorityOf(info));
    }

    static bool IsMissing(string file) =>
        AssetUpdateManager.GetAssetInfo(ResInfo.PKG_NAME, file) is { m_is_local: not (LocalState.Shipped or LocalState.ShippedZip) }
            && !AssetUpdateManager.IsAssetDownloaded(ResInfo.PKG_NAME, file, start_download: false, BundleFile.Urgent);

    static void RequestBundle(string file, int priority) => AssetUpdateManager.TryDownLoadAsset(
        AssetUpdateManager.GetAssetInfo(ResInfo.PKG_NAME, file), priority, need_check: false, add_load_size: true);

    /// <summary>Battles, and their loading screens, go on without a sound, an effect or a picture whose download keeps failing.</summary>
    static bool CanDoWithout(ResInfo info) =>
        info.iType is ResType.SoundResource or ResType.EffectResource or ResType.IconResource or ResType.TextureResource;

    static int PriorityOf(ResInfo info) => CanDoWithout(info) ? BundleFile.Wished : BundleFile.Urgent;

    bool GivesUp(string package, string file) => CanDoWithout(m_res.m_resInfo) && AssetUpdateManager.KeepsFailing(package, file);

    bool GivesUpBundle() =>
        _abRequest?.GetPackageInfo() is { } record && !_abRequest.isDone() && GivesUp(record.pkg_name, record.obj_Path);

    IEnumerator DownloadAssetBundle(Action<Resource> finished)
    {
        var info = m_res.m_resInfo;
        var file = info.GetAssetBundlePath();

        while (!m_res.IsDestroyed && (!Const.IS_DOWNLOAD_FINISH || IsMissing(file)))
        {
            // It is asked for in each frame, since a reload drops all downloads.
            if (Const.IS_DOWNLOAD_FINISH) RequestBundle(file, PriorityOf(info));
            _hasFailed = GivesUp(ResInfo.PKG_NAME, file);
            if (_hasFailed) break;
            yield return null;
        }

        var dependencies = info.m_bDepend ? NewResourceMgr.ABManifest?.DependenciesOf(info.strUrl) : null;
        foreach (var name in dependencies ?? [])
            if (IsWanted) yield return LoadDependency(name);

        if (IsWanted && Client.UseLocalAB) yield return LoadLocalAssetBundle();
        else if (IsWanted)
        {
            _abRequest = DPResMgr.GetInstance()
                .LoadInFightgame(ResInfo.PKG_NAME, info.GetAssetPath(), file, is_syn: false, PriorityOf(info));
            yield return _coWaitLoadOver;
            _hasFailed = GivesUpBundle();
            if (IsWanted) TakeBundle();
        }

        Clear();
        if (m_res.IsDestroyed) Log.RoutineError("fight", TooLate + info.strUrl);
        else
        {
            m_res.EndLoad(!_hasFailed);
            finished(m_res);
        }
    }

    bool IsWanted => !_hasFailed && !m_res.IsDestroyed;

    void TakeBundle()
    {
        if (_abRequest?.GetAssetBundle() is not { } bundle)
        {
            _hasFailed = true;
            return;
        }
        m_res.SetResourceWithAssetBundle(bundle);
        _abRequest = null;
    }

    IEnumerator LoadDependency(string name)
    {
        if (DPResourceMgr.Instance.GetResource(name) == null)
        {
            if (NewResourceMgr.Instance.Has(name))
            {
                Log.Error("fight", "加载依赖资源时有Resource资源");
                yield break;
            }
            var address = Resource.AddressOf(name, eDownLoadType.None);
            m_www = new BundleDownload(address, name);
            yield return m_www;
            if (!IsWanted) yield break;
            _hasFailed = m_www.Error != null;
        }

        // The other worker may have loaded the same bundle meanwhile.
        if (DPResourceMgr.Instance.GetResource(name) is { } held) held.AddRef();
        else if (m_www!.OpenBundle() is { } bundle) DPResourceMgr.Instance.Add(name, bundle);
        else
        {
            Log.Error("fight", $"依赖资源加载出错：{name}  {Resource.AddressOf(name, eDownLoadType.None)}");
            _hasFailed = true;
            yield break;
        }
        m_res.SetDPResource(name);
        Clear();
    }

    IEnumerator LoadLocalAssetBundle()
    {
        m_www = new BundleDownload(m_res.m_fullUrl, m_res.m_resInfo.strUrl);
        while (!m_www.IsDone)
        {
            yield return null;
            m_res.m_fDownLoadProcess = m_www.Progress;
        }
        if (!IsWanted) yield break;
        if (m_www.Error == null) m_res.SetResource(m_www);
        _hasFailed = m_www.Error != null;
        if (_hasFailed) Log.Error("fight", $"下载AssetBundle出错！地址：{m_res.m_fullUrl}  {m_www.Error}");
    }
}
