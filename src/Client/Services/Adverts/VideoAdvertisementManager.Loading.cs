/*
 * Tries the generators in order of priority until the stock is full, and moves each advert from
 * the loading list to the loaded list when it arrives. mCurrentPriority is the index of the
 * generator being tried. LoadNewAdvertisement starts from the first one, and a failed load moves
 * on to the next. When none is left, the failure is reported as final and, if retries remain,
 * another round is scheduled. The end of a show, or an expired advert, checks the stock again.
 */
namespace Advertisement;

// Filling the stock, and the events of its adverts.
sealed partial class VideoAdvertisementManager
{
    /// <summary>
    /// Both flags are needed; while only mIsStopped is set, adverts that arrive are still kept.
    /// </summary>
    bool DiscardsArrivals => mIsStopped && mHasAdvertisementInLoadingAfterStopped;

    void LoadNewAdvertisement(bool force)
    {
        if (force || UnperformedCount < TargetCount)
        {
            // One before the first index, because LoadNextPriorityAdvertisement increments before
            // it looks.
            mCurrentPriority = -1;
            LoadNextPriorityAdvertisement();
        }
        else if (mLoadedAdvertisementList.Count == 0) s_log.Info("advertisements are in loading , unnecessary to load a new one");
        else
        {
            // Nothing needs loading, but the caller still gets its success event for the stock at
            // hand.
            s_log.Info("advertisements are enough , unnecessary to load a new one");
            ReportLoaded();
        }
    }

    /// <summary>
    /// True means that a load was asked for, not that one succeeded.
    /// </summary>
    bool LoadNewAdvertisementIfNecessary()
    {
        if (UnperformedCount >= TargetCount) return false;
        LoadNewAdvertisement(force: false);
        return true;
    }

    void LoadNextPriorityAdvertisement()
    {
        // Goes on after the generator tried last: of three, a failure at 0 leaves 1 and 2. If none
        // is enabled, mCurrentPriority ends up equal to the list's count, which OnLoadFailed has
        // to allow for.
        while (++mCurrentPriority < mPriorityGeneratorList.Count)
        {
            var generator = mPriorityGeneratorList[mCurrentPriority];
            if (generator.IsEnable())
            {
                Start(generator.Generate(), mCurrentPriority);
                return;
            }
            s_log.Info("generator is disabled , skip it , generator : " + generator.GetType().Name);
        }
        const string NoGenerator = "can not load next priority advertisement , because has no available generator";
        s_log.RoutineError(NoGenerator);
        OnLoadAdvertisementFailed(NoGenerator);
    }

    /// <summary>The advert may call back from inside its Load, so it is listed before.</summary>
    void Start(IVideoAdvertisement advertisement, int priority)
    {
        // Show and click events report this tag, since mCurrentPriority may belong to another load
        // by then.
        advertisement.SetIntTag(priority);
        advertisement.SetOnLoadSuccessfullyListener(OnLoadSuccessfully);
        advertisement.SetOnLoadFailedListener(OnLoadFailed);
        // The lambda reads the manager's listener when the show ends, so one set after the load is
        // used too.
        advertisement.SetOnAdvertisementPerformCompletedListener(shown => OnPerformed(shown, mOnAdvertisementPerformCompleteListener));
        advertisement.SetOnAdvertisementPerformFailedListener((shown, _) => OnPerformed(shown, mOnAdvertisementPerformFailedListener));
        advertisement.SetOnServerVerifySuccessfullyListener(shown => OnVerified(shown, isGood: true));
        advertisement.SetOnServerVerifyFailedListener((shown, _) => OnVerified(shown, isGood: false));
        advertisement.SetOnAdvertisementClickListener(OnAdvertisementClick);
        advertisement.SetOnAdvertisementInvalidListener(OnAdvertisementInvalid);
        mInLoadingAdvertisementList.Add(advertisement);
        advertisement.Load();
        // Uses the parameter, because a load that fails inside the call above has already moved
        // mCurrentPriority on.
        s_log.Info($"current priority : {priority} , advertisement provider : {advertisement.GetType().Name}");
    }

    void OnLoadSuccessfully(IVideoAdvertisement advertisement)
    {
        if (IsGone(advertisement, "successfully")) return;
        if (DiscardsArrivals)
        {
            s_log.Warning("state is stopped , discard the new advertisement");
            advertisement.ForceDestroy();
            return;
        }
        TakeFromLoading(advertisement, "remove");
        // A singleton advert is then listed again until the target is met, so one object can fill
        // several places.
        mLoadedAdvertisementList.Add(advertisement);
        while (advertisement.IsSingleton() && UnperformedCount < TargetCount) mLoadedAdvertisementList.Add(advertisement);
        if (advertisement.GetInvalidTime() != BaseVideoAdvertisement.VALID_TIME_INFINITE) ReplaceInvalidAdvertisementLater(advertisement);
        // Can happen after a forced load, which doesn't look at the count.
        if (UnperformedCount > TargetCount) RemoveOneWillInvalidAdvertisement();
        if (!LoadNewAdvertisementIfNecessary()) s_log.Info("load finished");
        ReportLoaded();
    }

    void ReportLoaded()
    {
        ResetRetries();
        // Copied so that the listener gets the values of this moment, whatever happens to the
        // fields before it runs.
        var count = mLoadedAdvertisementList.Count;
        var priority = mCurrentPriority;
        InvokeListener(mOnLoadAdvertisementSuccessfullyListener, listener => listener(count, priority));
    }

    void OnLoadFailed(IVideoAdvertisement advertisement, string message)
    {
        s_log.RoutineError(
            $"advertisement load failed , error message : {message} , advertisement provider : {advertisement.GetType().Name}");
        if (IsGone(advertisement, "failed")) return;
        advertisement.ForceDestroy();
        if (DiscardsArrivals)
        {
            s_log.Warning("state is stopped , discard the failed advertisement and do not load a new advertisement again");
            return;
        }
        TakeFromLoading(advertisement, "remote");
        // Guards the index below, as the search leaves mCurrentPriority at the count when it runs
        // out of generators.
        if (mCurrentPriority >= mPriorityGeneratorList.Count)
            s_log.RoutineError("current generator is a null value , priority : " + mCurrentPriority);
        else if (AdvertisementAdvancedSettings.Instance.IsDisableGeneratorIfLoadFailed)
            mPriorityGeneratorList[mCurrentPriority].Disable(forever: false);

        // With three generators, a failure at 0 or 1 is reported as not final and the next is
        // tried; at 2 it ends the round.
        if (mCurrentPriority >= mPriorityGeneratorList.Count - 1) OnLoadAdvertisementFailed(message);
        else
        {
            ReportFailure(isFinal: false, message);
            LoadNextPriorityAdvertisement();
        }
    }

    /// <summary>All generators have failed.</summary>
    void OnLoadAdvertisementFailed(string message)
    {
        RemoveOneWillInvalidAdvertisement();
        ReportFailure(isFinal: true, message);
        if (mLeftRetryCount > 0) RetryLoadAdvertisementLater();
    }

    void ReportFailure(bool isFinal, string message)
    {
        var left = mLeftRetryCount;
        var priority = mCurrentPriority;
        InvokeListener(mOnLoadAdvertisementFailedListener, listener => listener(left, isFinal, priority, message));
    }

    void RetryLoadAdvertisement()
    {
        if (mLeftRetryCount <= 0)
            ReportFailure(isFinal: true, $"try to get advertisement failed for {mRetryCount} times , do not retry again");
        else
        {
            // Counted before Load, since a load can fail inside the call and report the number
            // left straight away.
            mLeftRetryCount--;
            Load(reset: false);
        }
    }

    void OnPerformed(IVideoAdvertisement advertisement, Action<int>? listener)
    {
        mIsShowing = false;
        // An advert that awaits its server stays on the performed list until OnVerified removes
        // it.
        if (!AwaitsServer(advertisement) && !mPerformedAdvertisementList.Remove(advertisement))
            s_log.Warning("remove performed advertisement failed , the advertisement may not add to mPerformedAdvertisementList");
        LoadNewAdvertisement(force: false);
        TellPriority(listener, advertisement.GetIntTag());
    }

    void OnVerified(IVideoAdvertisement advertisement, bool isGood)
    {
        s_log.Info(isGood ? "OnServerVerifySuccessfully" : "OnServerVerifyFailed");
        // Either verdict takes the advert off the list; isGood only changes the log. Adverts that
        // don't await a server were removed when their show ended.
        if (AwaitsServer(advertisement) && !mPerformedAdvertisementList.Remove(advertisement))
            s_log.Warning($"remove verify {(isGood ? "successfully" : "failed")} advertisement failed");
    }

    void OnAdvertisementClick(IVideoAdvertisement advertisement)
    {
        s_log.Info("OnAdvertisementClick");
        TellPriority(mOnAdvertisementClickListener, advertisement.GetIntTag());
    }

    void OnAdvertisementInvalid(IVideoAdvertisement advertisement)
    {
        RemoveLoadedAdvertisement(advertisement);
        if (!LoadNewAdvertisementIfNecessary())
            s_log.Warning("after remove invalid advertisement , there are still do not need load new advertisement");
    }

    void RemoveLoadedAdvertisement(IVideoAdvertisement advertisement)
    {
        // Removes each entry of the advert, as a singleton may be listed several times. The check
        // below also fires if the list was empty beforehand.
        mLoadedAdvertisementList.RemoveAll(loaded => loaded == advertisement);
        if (mLoadedAdvertisementList.Count == 0) InvokeListener(mOnNoAdvertisementAvailableListener, static listener => listener());
    }

    /// <summary>Drops all stale adverts, and destroys the first one that is about to expire.</summary>
    void RemoveOneWillInvalidAdvertisement()
    {
        // Searches afresh each round, because one removal can take out several entries and shift
        // the indexes.
        while (mLoadedAdvertisementList.FindLastIndex(static loaded => !loaded.IsLoaded()) is >= 0 and var index)
        {
            s_log.Warning("advertisement is invalid , remove it from loaded list , index : " + index);
            RemoveLoadedAdvertisement(mLoadedAdvertisementList[index]);
        }
        // Adverts without an expiry are left out first, since their -1 would make TimeLeft
        // negative. For the others it is negative once less than CHECK_OFFSET remains. The first
        // match in list order is taken, not the one nearest its end.
        if (mLoadedAdvertisementList.Find(static loaded => loaded.GetInvalidTime() != BaseVideoAdvertisement.VALID_TIME_INFINITE
            && TimeLeft(loaded) < 0) is not { } expiring) return;
        RemoveLoadedAdvertisement(expiring);
        expiring.ForceDestroy();
    }

    /// <summary>
    /// A missing entry is only logged, and the caller carries on; firstWord just begins that
    /// message.
    /// </summary>
    void TakeFromLoading(IVideoAdvertisement advertisement, string firstWord)
    {
        if (!mInLoadingAdvertisementList.Remove(advertisement))
            s_log.Error(firstWord + " loading failed advertisement failed , the advertisement may not add to mInLoadingAdvertisementList",
                separator: " ; ");
    }

    /// <summary>The milliseconds until the advert counts as expiring.</summary>
    static long TimeLeft(IVideoAdvertisement advertisement) =>
        advertisement.GetInvalidTime() - CHECK_OFFSET - AdvertisementUtils.GetCurrentTimestamp();

    /// <summary>
    /// Decides which event ends the advert's stay on the performed list: OnVerified if true,
    /// OnPerformed if not.
    /// </summary>
    static bool AwaitsServer(IVideoAdvertisement advertisement) => advertisement.HaveServerCallback()
        && advertisement.IsServerVerificationEnable();

    static bool IsGone(IVideoAdvertisement advertisement, string outcome)
    {
        if (advertisement.IsDestroyed()) s_log.Warning($"advertisement is mark as destroyed , skip it in load {outcome} callback");
        return advertisement.IsDestroyed();
    }
}
