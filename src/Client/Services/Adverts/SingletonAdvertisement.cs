/*
 * Passes the work of an advert to the adapter of its class and turns the adapter's events into
 * calls to the advert's own listeners. Load and Show go to the adapter, which later calls the On
 * methods here with the placement id. A subclass supplies the name and the adapter.
 */
namespace Advertisement;

/// <summary>
/// An advert of a network that keeps one loaded video for each placement. All adverts of a class share one adapter, which talks to it.
/// </summary>
abstract class SingletonAdvertisement(string mPlacementId) : BaseVideoAdvertisement, ISingletonAdvertisementListener
{
    /// <summary>
    /// Keyed by the runtime type, so two subclasses have separate adapters although they share this
    /// dictionary.
    /// </summary>
    static readonly Dictionary<Type, SingletonAdvertisementAdapter> sAdapterDictionary = [];         // also the lock

    bool mPerformed;

    public string PlacementId => mPlacementId;

    public override void Load() => GetGlobalAdapter().Load(this);

    public override void Show()
    {
        // Set before the network is asked, and not cleared here, so a show that fails counts as
        // performed too.
        mPerformed = true;
        GetGlobalAdapter().Show(this);
    }

    public override bool IsLoaded() => GetGlobalAdapter().IsLoaded(this);
    public override bool IsPerformed() => mPerformed;
    public override bool IsSingleton() => true;
    public override long GetInvalidTime() => VALID_TIME_INFINITE;

    public virtual void OnLoadSuccessfully(string placementId) => CallOnLoadSuccessfullyListener();
    public virtual void OnLoadFailed(string placementId, string? message) => CallOnLoadFailedListener(message);
    public virtual void OnAdvertisementPerformCompleted(string placementId) => CallOnAdvertisementPerformCompletedListener();
    public virtual void OnAdvertisementPerformFailed(string placementId, string? message) =>
        CallOnAdvertisementPerformFailedListener(message);
    public virtual void OnAdvertisementInvalid(string placementId) => CallOnAdvertisementInvalidListener();
    public virtual void OnAdvertisementClicked(string placementId) => CallOnAdvertisementClickListener();

    public SingletonAdvertisementAdapter GetGlobalAdapter()
    {
        // The lock covers the creation as well; otherwise two threads could each make an adapter,
        // and adverts registered with one would miss the events of the other.
        lock (sAdapterDictionary)
        {
            if (sAdapterDictionary.TryGetValue(GetType(), out var adapter)) return adapter;
            adapter = GetAdapter();
            sAdapterDictionary[GetType()] = adapter;
            return adapter;
        }
    }

    /// <summary>Creates the adapter of this class. Called once.</summary>
    protected abstract SingletonAdvertisementAdapter GetAdapter();

    /// <summary>
    /// Takes the advert out of the adapter's lists, so that later load and expiry events pass it
    /// by.
    /// </summary>
    protected override void OnForceDestroy() => GetGlobalAdapter().Remove(this);
}
