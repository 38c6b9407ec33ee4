namespace Advertisement;

/// <summary>
/// A generator's placement, test mode and switch. One whose network isn't in the build is never enabled. Main thread only.
/// </summary>
abstract class BaseVideoAdvertisementGenerator : IVideoAdvertisementGenerator
{
    static readonly AdvertLog s_log = new(nameof(BaseVideoAdvertisementGenerator));

    string mPlacementId;
    bool mIsTest, mIsDisabled, mIsDisabledForever;
    long mEnableTime;                           // Unix milliseconds

    /// <summary>The desktop client counts as Android, so only that placement id is used.</summary>
    protected BaseVideoAdvertisementGenerator(string? androidPlacementId, string? iOsPlacementId)
    {
        mPlacementId = string.IsNullOrEmpty(androidPlacementId)
            ? throw new ArgumentException("the placement ids is null or empty")
            : androidPlacementId;
        AdvertisementUtils.GetHelper();         // here, because the network's threads can't create it
    }

    public abstract IVideoAdvertisement Generate();

    public string GetPlacementId() => mPlacementId;

    public bool IsTest() => mIsTest;

    public virtual IVideoAdvertisementGenerator SetAsTest()
    {
        if (mIsTest) return this;
        mPlacementId = GetTestPlacementId(mPlacementId);
        mIsTest = true;
        s_log.Info($"set as test, test placement id : {mPlacementId} , generator : {GetType().Name}");
        return this;
    }

    public virtual IVideoAdvertisementGenerator Disable(bool forever)
    {
        mIsDisabled = true;
        if (forever) mIsDisabledForever = true;
        else mEnableTime = AdvertisementUtils.GetCurrentTimestamp() + AdvertisementAdvancedSettings.Instance.DisableIntervalWhileLoadFailed;
        return this;
    }

    public virtual IVideoAdvertisementGenerator Enable()
    {
        if (IsDefine()) EnableInternal();
        return this;
    }

    public virtual bool IsEnable() => IsDefine() && (!mIsDisabled || !mIsDisabledForever && EnableIfNecessary());

    /// <summary>Whether the generator's ad network is in the build.</summary>
    protected abstract bool IsDefine();

    protected abstract string GetTestPlacementId(string id);

    bool EnableIfNecessary()
    {
        if (AdvertisementUtils.GetCurrentTimestamp() >= mEnableTime) EnableInternal();
        return !mIsDisabled;
    }

    void EnableInternal()
    {
        mIsDisabled = false;
        mIsDisabledForever = false;
    }
}
