/*
 * Plays a network for rewarded videos in two shapes. NewGenerator gives a generator whose adverts
 * are either Video objects, each with its own state, or SharedVideo objects, whose loaded
 * placements an Adapter keeps. Both shapes go through RequestLoad and RequestShow, so one setting
 * of outcome, delay and questions governs them. A load makes an advert ready, and showing uses it
 * up.
 */
using Advertisement;
using Client.Services.Outside;

namespace Launcher.Services;

/// <summary>An ad network for rewarded videos. Fail has none to offer; Cancel loads one, which the player then closes early.</summary>
sealed class VideoStandIn() : StandIn("video")
{
    /// <summary>A loaded video expires after an hour.</summary>
    const long LifeMilliseconds = 3_600_000;

    /// <param name="isSingleton">Whether its adverts are those of a network that keeps one video for each placement.</param>
    public IVideoAdvertisementGenerator NewGenerator(string placement, bool isSingleton = false) => new Generator(placement, isSingleton);

    static void RequestLoad(string placement, Action<Outcome> answer)
    {
        StandIns.Video.Note("load " + placement);
        StandIns.Video.Answer(answer);
    }

    static void RequestShow(string placement, Action<Outcome> answer)
    {
        StandIns.Video.Note("show " + placement);
        StandIns.Video.Ask("A rewarded video.\nSucceed watches it to its end, Cancel closes it.", answer);
    }

    static string WhyEnded(Outcome outcome) => outcome == Outcome.Cancel ? "closed early" : Trouble;

    sealed class Generator(string placement, bool isSingleton) : BaseVideoAdvertisementGenerator(placement, placement)
    {
        public override IVideoAdvertisement Generate() => isSingleton ? new SharedVideo(GetPlacementId()) : new Video(GetPlacementId());

        protected override bool IsDefine() => OutsideServices.ArePresent;

        protected override string GetTestPlacementId(string id) => "test-" + id;
    }

    /// <summary>Raises its events on a worker thread.</summary>
    sealed class Video(string placement) : BaseVideoAdvertisement
    {
        /// <summary>
        /// When the video expires, as a timestamp in milliseconds; 0, before a load or after a
        /// failed one, counts as expired.
        /// </summary>
        long _invalidTime;
        bool _isPerformed;

        public override void Load() => RequestLoad(placement, OnWorker(outcome =>
        {
            // Set before the listeners are called, so that IsLoaded is already right inside them.
            // Loaded at 1,000,000, the video lasts until just before 4,600,000.
            _invalidTime = outcome == Outcome.Fail ? 0 : AdvertisementUtils.GetCurrentTimestamp() + LifeMilliseconds;
            if (outcome == Outcome.Fail) CallOnLoadFailedListener(Trouble);
            else CallOnLoadSuccessfullyListener();
        }));

        public override void Show()
        {
            // Set when the show begins, not when it ends, so a video that is cancelled, fails or
            // gets no answer doesn't count as loaded again, even after another Load.
            _isPerformed = true;
            RequestShow(placement, OnWorker(outcome =>
            {
                if (outcome == Outcome.Succeed) CallOnAdvertisementPerformCompletedListener();
                else CallOnAdvertisementPerformFailedListener(WhyEnded(outcome));
            }));
        }

        public override bool IsLoaded() => !_isPerformed && AdvertisementUtils.GetCurrentTimestamp() < _invalidTime;
        public override bool IsPerformed() => _isPerformed;
        public override bool IsSingleton() => false;
        public override string GetName() => "Stand-in video";
        public override long GetInvalidTime() => _invalidTime;
        protected override void OnForceDestroy() { }
    }

    sealed class SharedVideo(string placement) : SingletonAdvertisement(placement)
    {
        public override string GetName() => "Stand-in singleton video";

        protected override SingletonAdvertisementAdapter GetAdapter() => new Adapter();
    }

    sealed class Adapter : SingletonAdvertisementAdapter
    {
        /// <summary>
        /// Placements with a video ready. Nothing in this set expires; showing removes the
        /// placement.
        /// </summary>
        readonly HashSet<string> _loaded = [];

        protected override bool IsLoaded(string placementId) => _loaded.Contains(placementId);

        /// <summary>
        /// Unlike Video, this answers without OnWorker, so the set is changed from the screen's
        /// routine and not from a worker thread.
        /// </summary>
        protected override void Load(string placementId) => RequestLoad(placementId, outcome =>
        {
            if (outcome != Outcome.Fail) _loaded.Add(placementId);
            if (outcome == Outcome.Fail) OnLoadFailed(placementId, Trouble);
            else OnLoadSuccessfully(placementId);
        });

        protected override void Show(string placementId)
        {
            // Removed before the question, so a new load is needed whatever the outcome.
            _loaded.Remove(placementId);
            RequestShow(placementId, outcome =>
            {
                if (outcome == Outcome.Succeed) OnAdvertisementPerformCompleted(placementId);
                else OnAdvertisementPerformFailed(placementId, WhyEnded(outcome));
            });
        }
    }
}
