using Client.Common.Timing;
using Engine.Objects;

namespace Advertisement;

/// <summary>
/// Keeps a stock of loaded rewarded videos. It asks its generators in the order of their priority, 0 first, refills the
/// stock after each show, replaces videos before they expire and retries failed loads. Its listeners hear of everything
/// half a second late. Main thread only.
/// </summary>
sealed partial class VideoAdvertisementManager
{
    /// <summary>An advert counts as expiring from so many milliseconds before its invalid time.</summary>
    public const long CHECK_OFFSET = 600_000;

    static readonly AdvertLog s_log = new(nameof(VideoAdvertisementManager));

    readonly int mCacheCount;
    readonly SceneObject mHostObject;
    readonly List<IVideoAdvertisementGenerator> mPriorityGeneratorList;

    /// <summary>The loaded list is in the order of showing, and may hold a singleton advert several times.</summary>
    readonly List<IVideoAdvertisement> mInLoadingAdvertisementList = [], mLoadedAdvertisementList = [], mPerformedAdvertisementList = [];

    int mCurrentPriority;
    bool mIsShowing, mIsStopped, mHasAdvertisementInLoadingAfterStopped;
    int mFixedRetryInterval, mIncreaseInterval, mRetryCount, mIncreaseCount, mLeftRetryCount, mIncreaseLeftRetryCount;

    /// <param name="hostObject">Carries the manager's routines; null for the shared object.</param>
    /// <param name="cacheCount">The adverts in reserve; the stock holds one more.</param>
    public VideoAdvertisementManager(IEnumerable<IVideoAdvertisementGenerator> generatorList, SceneObject? hostObject, int cacheCount)
    {
        mPriorityGeneratorList = [.. generatorList];
        mHostObject = hostObject.OrNull() ?? AdvertisementUtils.GetSharedObject(null);
        mCacheCount = cacheCount;
    }

    public VideoAdvertisementManager(IVideoAdvertisementGenerator generator, SceneObject? hostObject, int cacheCount)
        : this([generator], hostObject, cacheCount) { }

    /// <summary>Runs on the collector's thread, which may touch neither components nor adverts.</summary>
    ~VideoAdvertisementManager()
    {
        if (mHostObject != null) Loom.QueueOnMainThread(Abandon);
    }

    /// <summary>Where scripts keep their manager. A reload stops and clears it.</summary>
    public static VideoAdvertisementManager? Instance { get; set; }

    int UnperformedCount => mInLoadingAdvertisementList.Count + mLoadedAdvertisementList.Count;
    int TargetCount => mCacheCount + 1;

    /// <param name="reset">Whether the retries count from the start again.</param>
    public void Load(bool reset)
    {
        if (reset) ResetRetries();
        mIsStopped = false;
        mHasAdvertisementInLoadingAfterStopped = false;
        LoadNewAdvertisement(force: false);
    }

    /// <summary>Whether the next advert can be shown. If that one has gone stale, it is dropped and replaced.</summary>
    public bool IsLoaded()
    {
        if (mLoadedAdvertisementList is not [var first, ..]) return false;
        if (first.IsLoaded()) return true;
        s_log.RoutineError("has an advertisement is not loaded in loaded advertisement list , advertisement name : " + first.GetName());
        RemoveLoadedAdvertisement(first);
        if (LoadNewAdvertisementIfNecessary()) s_log.Info("try to load a new one");
        else s_log.Warning("after remove a invalid advertisement , it still don't need load a new advertisement");
        return false;
    }

    /// <summary>-1 if none is loaded.</summary>
    public int GetCurrentLoadedAdvertisementPriority() => IsLoaded() ? mLoadedAdvertisementList[0].GetIntTag() : -1;

    /// <summary>Returns whether a show has begun.</summary>
    public bool Show()
    {
        if (mIsShowing) s_log.Warning("has an advertisement is in showing");
        else if (mLoadedAdvertisementList is not [var first, ..])
            s_log.RoutineError("show failed caused by the count of loaded advertisement is zero");
        else
        {
            RemoveLoadedAdvertisement(first);
            if (first.IsLoaded())
            {
                mPerformedAdvertisementList.Add(first);
                mIsShowing = true;
                first.Show();
                return true;
            }
            s_log.RoutineError("the advertisement is unloaded or invalid, but has been add to the loaded list");
            LoadNewAdvertisement(force: false);
        }
        return false;
    }

    /// <summary>Destroys the stock and ends all waits. No listener is called until the next Load.</summary>
    public void Stop()
    {
        mIsStopped = true;
        mHasAdvertisementInLoadingAfterStopped |= mInLoadingAdvertisementList.Count > 0;
        foreach (var advertisement in mLoadedAdvertisementList.Union(mInLoadingAdvertisementList).ToArray()) advertisement.ForceDestroy();
        mLoadedAdvertisementList.Clear();
        mInLoadingAdvertisementList.Clear();
        mPerformedAdvertisementList.Clear();
        if (_helper != null) _helper.StopRoutines();
    }

    public bool IsStopped() => mIsStopped;

    public bool IsShowing() => mIsShowing;

    /// <summary>
    /// After a failed load, the first retries wait one, two, three times the increasing interval, and the later ones the
    /// fixed interval. Both are in milliseconds.
    /// </summary>
    public VideoAdvertisementManager EnableRetry(int fixedRetryCount, int fixedRetryInterval, int increaseCount, int increaseInterval)
    {
        mRetryCount = fixedRetryCount + increaseCount;
        mFixedRetryInterval = fixedRetryInterval;
        mIncreaseCount = increaseCount;
        mIncreaseInterval = increaseInterval;
        ResetRetries();
        return this;
    }

    /// <summary>Disables a generator for good, and replaces its adverts.</summary>
    public void DisableGeneratorByPriority(int priority)
    {
        if (GeneratorAt(priority)?.Disable(forever: true) == null) return;
        foreach (var list in (List<IVideoAdvertisement>[])[mLoadedAdvertisementList, mInLoadingAdvertisementList])
        {
            var removed = list.FindAll(advertisement => advertisement.GetIntTag() == priority);
            list.RemoveAll(removed.Contains);
            foreach (var advertisement in removed.Distinct()) advertisement.ForceDestroy();
        }
        LoadNewAdvertisementIfNecessary();
    }

    public void EnableGeneratorByPriority(int priority) => GeneratorAt(priority)?.Enable();

    public bool IsGeneratorEnable(int priority) => GeneratorAt(priority)?.IsEnable() == true;

    /// <summary>Ends a manager that no script uses any more, also its show.</summary>
    internal void Abandon()
    {
        foreach (var advertisement in mPerformedAdvertisementList) advertisement.ForceDestroy();
        Stop();
        if (_helper != null) _helper.Destroy();
    }

    IVideoAdvertisementGenerator? GeneratorAt(int priority)
    {
        var generator = mPriorityGeneratorList.ElementAtOrDefault(priority);
        if (generator == null)
            s_log.Error($"priority is illegal , priority : {priority} , generator size : {mPriorityGeneratorList.Count}");
        return generator;
    }

    void ResetRetries()
    {
        mLeftRetryCount = mRetryCount;
        mIncreaseLeftRetryCount = mIncreaseCount;
    }
}
