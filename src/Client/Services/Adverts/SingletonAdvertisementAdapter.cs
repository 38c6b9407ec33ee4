/*
 * Keeps track of which adverts are loading, loaded or being shown at each placement, so that a
 * network event naming only a placement reaches the right ones. An advert enters the loading list
 * in Load, moves to the loaded list on success, and becomes the placement's performing entry in
 * Show. The end of a show clears that entry and starts a short wait, after which the loads held
 * back meanwhile are made. The collections have no lock, so calls and events belong on the main
 * thread.
 */
using System.Collections;
using Client.Common.Containers;
using Engine.Objects;
using Engine.Routines;
using Placements = System.Collections.Generic.Dictionary<string,
    System.Collections.Generic.List<System.WeakReference<Advertisement.SingletonAdvertisement>>>;

namespace Advertisement;

/// <summary>
/// Talks to an ad network by placement, and maps its events back to the adverts that wait for them. It holds those weakly. A subclass makes
/// the network's three calls, and raises the six events on the main thread.
/// </summary>
abstract class SingletonAdvertisementAdapter : ISingletonAdvertisementListener
{
    static readonly AdvertLog s_log = new(nameof(SingletonAdvertisementAdapter));

    /// <summary>
    /// Has no behaviour of its own; it is the component on which the delayed loads run.
    /// </summary>
    sealed class AdapterHelper : Behaviour;

    readonly Placements mLoadingDictionary = [], mLoadedDictionary = [];
    readonly Dictionary<string, WeakReference<SingletonAdvertisement>> mPerformingDictionary = [];
    /// <summary>
    /// Holds its adverts strongly, unlike the maps, so a load that waits isn't lost to garbage
    /// collection.
    /// </summary>
    readonly Queue<SingletonAdvertisement> mShouldLoadAfterShowAdvertisementQueue = new();
    Routine? _loadAfterShow;
    /// <summary>
    /// One flag for all placements: a show at one of them holds back loads at the others.
    /// </summary>
    bool mIsInShowing;

    /// <summary>During a show the load waits, until 100 ms after its end.</summary>
    public void Load(SingletonAdvertisement advertisement)
    {
        if (mIsInShowing)
        {
            mShouldLoadAfterShowAdvertisementQueue.Enqueue(advertisement);
            return;
        }
        // Listed first, because the success below, or an answer from inside the network's Load,
        // looks for the advert in this map.
        Add(mLoadingDictionary, advertisement);
        // A video that is already there needs no request; success is reported at once to each
        // advert waiting at the placement.
        if (IsLoaded(advertisement.PlacementId)) OnLoadSuccessfully(advertisement.PlacementId);
        else Load(advertisement.PlacementId);
    }

    /// <summary>An earlier show of the placement that hasn't ended is ended as failed.</summary>
    public void Show(SingletonAdvertisement advertisement)
    {
        var placementId = advertisement.PlacementId;
        // Off the loaded list before the show, so that an expiry event for the placement no longer
        // reaches it.
        RemoveAdvertisementFromDictionary(mLoadedDictionary, advertisement);
        if (mPerformingDictionary.TryGetValue(placementId, out var earlier) && earlier.TryGetTarget(out _))
        {
            const string Forced =
                "it is previous advertisement , and it not be removed before showing next advertisement , force remove it";
            s_log.Error(Forced);
            // This ends the earlier show through EndShow, which removes the performing entry and
            // clears mIsInShowing. Both are set again below, so the order matters.
            OnAdvertisementPerformFailed(placementId, Forced);
        }
        mPerformingDictionary[placementId] = new(advertisement);
        mIsInShowing = true;
        // Comes last, so that a show which fails inside the call finds its performing entry and
        // can be ended.
        Show(placementId);
    }

    public bool IsLoaded(SingletonAdvertisement advertisement) => IsLoaded(advertisement.PlacementId);

    /// <summary>
    /// Leaves the performing entry and the queue alone: a running show must still end to release
    /// the waiting loads, and destroyed adverts are filtered out when the queue is emptied.
    /// </summary>
    public void Remove(SingletonAdvertisement advertisement)
    {
        RemoveAdvertisementFromDictionary(mLoadingDictionary, advertisement);
        RemoveAdvertisementFromDictionary(mLoadedDictionary, advertisement);
    }

    public virtual void OnLoadSuccessfully(string placementId)
    {
        foreach (var advertisement in TakeAll(mLoadingDictionary, placementId))
        {
            // Listed before its listener runs, because the listener may call Show, which takes the
            // advert off this list again.
            Add(mLoadedDictionary, advertisement);
            advertisement.OnLoadSuccessfully(placementId);
        }
    }

    public virtual void OnLoadFailed(string placementId, string? message)
    {
        foreach (var advertisement in TakeAll(mLoadingDictionary, placementId)) advertisement.OnLoadFailed(placementId, message);
    }

    public virtual void OnAdvertisementInvalid(string placementId)
    {
        foreach (var advertisement in TakeAll(mLoadedDictionary, placementId)) advertisement.OnAdvertisementInvalid(placementId);
    }

    /// <summary>
    /// EndShow comes first, so a load made by the listener goes straight to the network instead of
    /// into the queue. If the advert has been collected, the show still ends but nobody is told.
    /// </summary>
    public virtual void OnAdvertisementPerformCompleted(string placementId) =>
        EndShow(placementId)?.OnAdvertisementPerformCompleted(placementId);

    public virtual void OnAdvertisementPerformFailed(string placementId, string? message) =>
        EndShow(placementId)?.OnAdvertisementPerformFailed(placementId, message);

    public virtual void OnAdvertisementClicked(string placementId) => Performing(placementId)?.OnAdvertisementClicked(placementId);

    protected abstract void Load(string placementId);

    protected abstract void Show(string placementId);

    protected abstract bool IsLoaded(string placementId);

    SingletonAdvertisement? EndShow(string placementId)
    {
        var advertisement = Performing(placementId);
        mPerformingDictionary.Remove(placementId);
        mIsInShowing = false;
        // Restarts the wait: if shows end at 0 and 60 ms, the queued loads run at about 160 ms.
        _loadAfterShow?.Stop();
        _loadAfterShow = AdvertisementUtils.GetBehavior<AdapterHelper>(singleton: true)
            .StartRoutine(LoadNewAdvertisementAfterShowIfNecessary());
        return advertisement;
    }

    /// <summary>If the next show has begun meanwhile, the adverts go back into the queue.</summary>
    IEnumerator LoadNewAdvertisementAfterShowIfNecessary()
    {
        yield return Wait.RealSeconds(0.1);
        // Works on a copy, since Load puts an advert back into the queue if a show is running, and
        // a queue must not change while it is enumerated. The filter is lazy, so an advert
        // destroyed by an earlier one's listener is skipped as well.
        var waiting = mShouldLoadAfterShowAdvertisementQueue.ToArray();
        mShouldLoadAfterShowAdvertisementQueue.Clear();
        foreach (var advertisement in waiting.Where(static item => !item.IsDestroyed())) Load(advertisement);
    }

    SingletonAdvertisement? Performing(string placementId)
    {
        if (mPerformingDictionary.TryGetValue(placementId, out var entry) && entry.TryGetTarget(out var advertisement))
            return advertisement;
        s_log.RoutineError(
            $"the advertisement which placement id is ({placementId}) {(entry == null ? "is not exist" : "has been destroyed already")} "
                + "in performing dictionary");
        return null;
    }

    static void Add(Placements map, SingletonAdvertisement advertisement) =>
        map.GetOrCreate(advertisement.PlacementId).Add(new(advertisement));

    /// <summary>
    /// Also clears out entries whose advert has been collected. A placement without a list is
    /// ignored.
    /// </summary>
    static void RemoveAdvertisementFromDictionary(Placements map, SingletonAdvertisement advertisement) =>
        map.GetValueOrDefault(advertisement.PlacementId)?.RemoveAll(entry =>
        {
            if (entry.TryGetTarget(out var listed)) return listed == advertisement;
            s_log.Warning($"the reference is null , remove it from list which placement id is ({advertisement.PlacementId})");
            return true;
        });

    /// <summary>Empties a placement's list before any listener runs, since those may load again. The newest advert comes first.</summary>
    List<SingletonAdvertisement> TakeAll(Placements map, string placementId)
    {
        // These are strong references, so the adverts stay alive while the caller tells them.
        var taken = new List<SingletonAdvertisement>();
        if (!map.TryGetValue(placementId, out var entries))
        {
            if (map == mLoadingDictionary) s_log.Info($"has no advertisement which placement id is ({placementId}) in loading map");
            else s_log.RoutineError($"the placementId which value is ({placementId}) is not exit in map");
            return taken;
        }
        foreach (var entry in entries)
        {
            // Inserting at the front turns the entries A, B, C into C, B, A.
            if (entry.TryGetTarget(out var advertisement)) taken.Insert(0, advertisement);
            else s_log.Warning("found a null item in list , the item maybe has been destroyed already");
        }
        // The emptied list stays under its key, so the messages above about a missing placement
        // concern only those never listed in this map.
        entries.Clear();
        return taken;
    }
}
