/*
 * Forwards crash data to an ICrashService, but holds calls back until the outcome of the analytics
 * start is known. The overrides wrap their calls in actions for HandleAction, which runs, queues
 * or drops them according to _firebaseStatus. HandleFirebaseInitFinished settles that status,
 * replays both queues on success and leaves them empty either way.
 */
using Client.Services.Analytics;
using Client.Services.Outside;

namespace Client.Diagnostics.Crashes;

/// <summary>
/// The agent of the crash service that starts with the analytics service. What it is given before that start waits in two queues.
/// </summary>
sealed class FirebaseReportAgent : ReportAgent
{
    /// <summary>
    /// Breadcrumbs and exceptions share this limit: the 201st waiting entry pushes out the oldest.
    /// </summary>
    const int DelayLogMaxCount = 200;

    enum FirebaseStatus { WaitingInit, Available, Fail }

    readonly ICrashService _service;
    readonly NewestQueue<Action> _listDelayInit = new(int.MaxValue), _listDelayLog = new(DelayLogMaxCount);
    /// <summary>
    /// Starts as WaitingInit, the enum's zero value, so calls that come before the callback are
    /// queued.
    /// </summary>
    FirebaseStatus _firebaseStatus;

    public FirebaseReportAgent(ICrashService service) : base(ReportAgentType.FirebaseCrashlytics)
    {
        _service = service;
        // Without outside services there is no start to wait for, and the crash files need none.
        if (OutsideServices.ArePresent) FirebaseUtil.SetReportAgentCallback(() => HandleFirebaseInitFinished(FirebaseUtil.IsAvailable()));
        else HandleFirebaseInitFinished(isAvailable: true);
    }

    public override void SetUserId(string userId) => HandleAction(_listDelayInit, () => _service.SetUserId(userId));

    public override void SetCustomKey(string key, string value) => HandleAction(_listDelayInit, () => _service.SetCustomKey(key, value));

    public override void PrintLog(string message) => HandleAction(_listDelayLog, () => _service.Log(message));

    /// <summary>
    /// StackTrace is null for an exception that was never thrown.
    /// </summary>
    public override void ReportException(Exception error, string title) => ReportException(title, error.Message, error.StackTrace ?? "");

    public override void ReportException(string title, string message, string stackTrace) =>
        HandleAction(_listDelayLog, () => _service.LogException(CustomException.Titled(title, message, stackTrace)));

    void HandleAction(NewestQueue<Action> waiting, Action action)
    {
        if (_firebaseStatus == FirebaseStatus.Available) action();
        else if (_firebaseStatus == FirebaseStatus.WaitingInit) waiting.Enqueue(action);
    }

    void HandleFirebaseInitFinished(bool isAvailable)
    {
        // Set before the replay, so that a call made by a replayed action runs at once instead of
        // joining a queue.
        _firebaseStatus = isAvailable ? FirebaseStatus.Available : FirebaseStatus.Fail;
        if (isAvailable)
        {
            _service.ReportUncaughtAsFatal();
            while (_listDelayLog.TryDequeue(out var action) || _listDelayInit.TryDequeue(out action)) action();
        }
        // After a failure this discards what waited. HandleAction drops later calls too, since
        // Fail matches neither of its branches.
        _listDelayLog.Clear();
        _listDelayInit.Clear();
    }
}
