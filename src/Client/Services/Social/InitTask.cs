using Client.Services.Outside;

namespace Client.Services.Social;

/// <summary>Starts the social network's library, unless it runs already. If the start fails, the requests after it say so.</summary>
sealed class InitTask(Action onStarted) : AsyncTask
{
    protected override void RequestInternal()
    {
        if (OutsideServices.Current.Social.IsInitialized) Complete();
        else OutsideServices.Current.Social.Initialize(Complete);
    }

    void Complete() => CallbackInternal(() =>
    {
        onStarted();
        return true;
    });
}
