/*
 * Holds the state that kinds of advert have in common and carries their events to whoever listens.
 * The owner sets listeners and then calls Load and Show. The subclass answers through the
 * protected Call methods, which hand the matching listener to CheckAndInvokeCallback. That method
 * drops the event if there is no listener or the advert is destroyed, and otherwise sees to the
 * main thread.
 */
using static Advertisement.AdvertisementUtils;

namespace Advertisement;

/// <summary>The tag and the listeners of an advert. A subclass may raise its events on any thread.</summary>
abstract class BaseVideoAdvertisement : IVideoAdvertisement
{
    /// <summary>
    /// GetInvalidTime returns this for an advert that doesn't expire. Test for it before doing sums
    /// with the time, since -1 read as a timestamp would look long expired.
    /// </summary>
    public const long VALID_TIME_INFINITE = -1;

    Action<IVideoAdvertisement>? _loaded, _completed, _clicked, _verified, _invalid;
    Action<IVideoAdvertisement, string>? _loadFailed, _performFailed, _verifyFailed;
    /// <summary>
    /// Volatile because an event raised on a network's thread reads it, while ForceDestroy may set
    /// it on another.
    /// </summary>
    volatile bool mIsDestroyed;
    int mIntTag;

    public abstract void Load();
    public abstract void Show();
    public abstract bool IsLoaded();
    public abstract bool IsPerformed();
    public abstract bool IsSingleton();
    public abstract string GetName();
    public abstract long GetInvalidTime();

    public virtual bool IsDestroyed() => mIsDestroyed;
    public virtual void SetIntTag(int tag) => mIntTag = tag;
    public virtual int GetIntTag() => mIntTag;
    /// <summary>
    /// The manager waits for a server's verdict only if this and IsServerVerificationEnable are
    /// both true, so by default an advert is finished when its show ends.
    /// </summary>
    public virtual bool HaveServerCallback() => false;
    public virtual bool IsServerVerificationEnable() => false;

    /// <summary>
    /// Each event has one listener: setting another replaces it, and null removes it.
    /// </summary>
    public void SetOnLoadSuccessfullyListener(Action<IVideoAdvertisement>? listener) => _loaded = listener;
    public void SetOnLoadFailedListener(Action<IVideoAdvertisement, string>? listener) => _loadFailed = listener;
    public void SetOnAdvertisementPerformCompletedListener(Action<IVideoAdvertisement>? listener) => _completed = listener;
    public void SetOnAdvertisementPerformFailedListener(Action<IVideoAdvertisement, string>? listener) => _performFailed = listener;
    public void SetOnAdvertisementClickListener(Action<IVideoAdvertisement>? listener) => _clicked = listener;
    public void SetOnServerVerifySuccessfullyListener(Action<IVideoAdvertisement>? listener) => _verified = listener;
    public void SetOnServerVerifyFailedListener(Action<IVideoAdvertisement, string>? listener) => _verifyFailed = listener;
    public void SetOnAdvertisementInvalidListener(Action<IVideoAdvertisement>? listener) => _invalid = listener;

    public virtual void ForceDestroy()
    {
        // Set before the subclass cleans up, so that an event raised from inside OnForceDestroy is
        // already dropped.
        mIsDestroyed = true;
        OnForceDestroy();
    }

    protected abstract void OnForceDestroy();

    protected void CallOnLoadSuccessfullyListener() => CheckAndInvokeCallback(_loaded, this);
    protected void CallOnAdvertisementPerformCompletedListener() => CheckAndInvokeCallback(_completed, this);
    protected void CallOnAdvertisementClickListener() => CheckAndInvokeCallback(_clicked, this);
    protected void CallOnServerVerifySuccessfullyListener() => CheckAndInvokeCallback(_verified, this);
    protected void CallOnAdvertisementInvalidListener() => CheckAndInvokeCallback(_invalid, this);
    protected void CallOnLoadFailedListener(string? message) => CheckAndInvokeCallback(_loadFailed, this, OrEmpty(message, "load"));
    protected void CallOnAdvertisementPerformFailedListener(string? message) =>
        CheckAndInvokeCallback(_performFailed, this, OrEmpty(message, "perform"));
    protected void CallOnServerVerifyFailedListener(string? message) =>
        CheckAndInvokeCallback(_verifyFailed, this, OrEmpty(message, "verify"));

    /// <summary>
    /// Listeners take a text that isn't null, so null becomes an empty one. The step only names the
    /// event in the warning, which is logged even if nobody listens.
    /// </summary>
    static string OrEmpty(string? message, string step)
    {
        if (message == null)
            Engine.Log.Warning(AdvertLog.Channel,
                $"Advertisement.BaseVideoAdvertisement , get a null error message in {step} failed listener");
        return message ?? "";
    }
}
