namespace Advertisement;

/// <summary>One rewarded video of one ad network. Its listeners are called on the main thread, and never after ForceDestroy.</summary>
interface IVideoAdvertisement
{
    void Load();
    void Show();
    bool IsLoaded();
    bool IsPerformed();
    bool IsDestroyed();

    /// <summary>Whether the network keeps only one loaded video for its placement.</summary>
    bool IsSingleton();

    /// <summary>The manager keeps the priority of the advert's generator in the tag.</summary>
    void SetIntTag(int tag);
    int GetIntTag();

    string GetName();
    bool HaveServerCallback();
    bool IsServerVerificationEnable();

    // A listener with a text gets the failure's message.
    void SetOnLoadSuccessfullyListener(Action<IVideoAdvertisement>? listener);
    void SetOnLoadFailedListener(Action<IVideoAdvertisement, string>? listener);
    void SetOnAdvertisementPerformCompletedListener(Action<IVideoAdvertisement>? listener);
    void SetOnAdvertisementPerformFailedListener(Action<IVideoAdvertisement, string>? listener);
    void SetOnAdvertisementClickListener(Action<IVideoAdvertisement>? listener);
    void SetOnServerVerifySuccessfullyListener(Action<IVideoAdvertisement>? listener);
    void SetOnServerVerifyFailedListener(Action<IVideoAdvertisement, string>? listener);
    void SetOnAdvertisementInvalidListener(Action<IVideoAdvertisement>? listener);

    /// <summary>When the loaded video expires, in Unix milliseconds; -1 for never.</summary>
    long GetInvalidTime();

    void ForceDestroy();
}
