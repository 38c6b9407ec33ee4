using System.Collections;
using Engine.Objects;
using Engine.Routines;

namespace Advertisement;

// What happens later: listeners, retries and the watch for expiry. The waits are in real time, or a paused battle would hold back a reward.
sealed partial class VideoAdvertisementManager
{
    const long ListenerDelay = 500;             // milliseconds

    /// <summary>
    /// Runs a manager's waits. They hold the manager only weakly, so that one which scripts have dropped can be collected.
    /// </summary>
    sealed class HelpBehavior : Behaviour;

    HelpBehavior? _helper;
    Routine? mLastRetryRoutine;

    Action<int, bool, int, string>? mOnLoadAdvertisementFailedListener;
    Action<int, int>? mOnLoadAdvertisementSuccessfullyListener;
    Action? mOnNoAdvertisementAvailableListener;
    Action<int>? mOnAdvertisementPerformCompleteListener, mOnAdvertisementPerformFailedListener, mOnAdvertisementClickListener;

    /// <summary>The listener gets the retries left, whether the last generator has been tried, the priority, and the error.</summary>
    public VideoAdvertisementManager SetOnLoadAdvertisementFailedListener(Action<int, bool, int, string>? listener) =>
        Set(out mOnLoadAdvertisementFailedListener, listener);

    /// <summary>The listener gets the number of loaded adverts, and the priority that was asked last.</summary>
    public VideoAdvertisementManager SetOnLoadAdvertisementSuccessfullyListener(Action<int, int>? listener) =>
        Set(out mOnLoadAdvertisementSuccessfullyListener, listener);

    public VideoAdvertisementManager SetOnNoAdvertisementAvailableListener(Action? listener) =>
        Set(out mOnNoAdvertisementAvailableListener, listener);

    // These three listeners get the advert's priority.
    public VideoAdvertisementManager SetOnAdvertisementPerformCompleteListener(Action<int>? listener) =>
        Set(out mOnAdvertisementPerformCompleteListener, listener);
    public VideoAdvertisementManager SetOnAdvertisementPerformFailedListener(Action<int>? listener) =>
        Set(out mOnAdvertisementPerformFailedListener, listener);
    public VideoAdvertisementManager SetOnAdvertisementClickListener(Action<int>? listener) =>
        Set(out mOnAdvertisementClickListener, listener);

    VideoAdvertisementManager Set<T>(out T slot, T listener)
    {
        slot = listener;
        return this;
    }

    void TellPriority(Action<int>? listener, int priority) => InvokeListener(listener, call => call(priority));

    /// <summary>The call must capture the values of this moment, and not the manager.</summary>
    void InvokeListener<T>(T? listener, Action<T> call) where T : Delegate
    {
        if (listener != null) Later(ListenerDelay, _ => call(listener), "call function failed , help behavior is null");
    }

    void RetryLoadAdvertisementLater()
    {
        var left = mIncreaseLeftRetryCount - 1;
        var wait = left < 0 ? mFixedRetryInterval : (long)mIncreaseInterval * (mIncreaseCount - left);
        var retry = Later(wait, static manager => manager.RetryLoadAdvertisement(), "the help behavior is a null value , retry failed");
        if (retry == null) return;                  // a stopped manager doesn't wait, so its next wait is no longer than this one
        mIncreaseLeftRetryCount = left;
        mLastRetryRoutine?.Stop();
        mLastRetryRoutine = retry;
    }

    /// <summary>The expiring advert stays in the stock until its replacement has arrived.</summary>
    void ReplaceInvalidAdvertisementLater(IVideoAdvertisement advertisement)
    {
        var delay = TimeLeft(advertisement);
        var watched = new WeakReference<IVideoAdvertisement>(advertisement);
        if (delay < 0) s_log.Error("CheckAdvertisementIsValid failed , invalid time may is zero , interval time value : " + delay);
        else Later(delay + 1, manager =>
        {
            if (watched.TryGetTarget(out var expiring) && manager.mLoadedAdvertisementList.Contains(expiring))
                manager.LoadNewAdvertisement(force: true);
        }, "help behavior is a null value , ReplaceInvalidAdvertisementLater failed", separator: " ");
    }

    /// <summary>Does nothing but log the failure while the manager is stopped, or once its host object has been destroyed.</summary>
    Routine? Later(long milliseconds, Action<VideoAdvertisementManager> work, string failure, string separator = AdvertLog.Colon)
    {
        if (mIsStopped) s_log.Warning("manager is stopped , get help behavior failed");
        else if (_helper is null && mHostObject != null) _helper = mHostObject.Add<HelpBehavior>();
        if (!mIsStopped && _helper != null) return _helper.StartRoutine(RunAfter(milliseconds, new(this), work));
        s_log.RoutineError(failure, separator);
        return null;
    }

    static IEnumerator RunAfter(long milliseconds, WeakReference<VideoAdvertisementManager> owner, Action<VideoAdvertisementManager> work)
    {
        yield return Wait.RealSeconds(milliseconds / 1000.0);
        if (owner.TryGetTarget(out var manager)) work(manager);
        else s_log.Warning("manager is stopped , skip the callback");
    }
}
