/*
 * Plays the customer support. Raise notes a call and later passes an event to the listener that
 * Initialize has stored. UpdateUser and SetLanguage are just noted, and Show puts up a question.
 */
using Client.Services.Outside;

namespace Launcher.Services;

/// <summary>Raises its events on a worker thread, and only while the outcome is Succeed. There are always two unread messages.</summary>
sealed class SupportStandIn() : StandIn("support"), ISupport
{
    Action<SupportEvent, string>? _listener;

    public void Initialize(string domain, string appId, Action<SupportEvent, string> listener)
    {
        _listener = listener;
        Raise("start", SupportEvent.Initialized);
    }

    public void LogIn(string? userId, SupportUser? user) => Raise("log in " + userId, SupportEvent.LoggedIn);

    public void UpdateUser(SupportUser user) => Note($"user {user.Name}, tags {user.Tags}, {user.CustomData}");

    public void SetLanguage(string? language) => Note("language " + language);

    public void Show(string entranceId, string? welcomeMessage)
    {
        Note("show the entrance " + entranceId);
        // Nothing depends on this answer: the question stands for the support screen, and either
        // button closes it.
        Ask(welcomeMessage ?? "How can we help?", static _ => { }, canFail: false);
    }

    public void FetchUnreadCount() => Raise("count the unread messages", SupportEvent.MessageArrived, """{"msgCount": 2}""");

    void Raise(string call, SupportEvent what, string json = "{}")
    {
        Note(call);
        // The note above is written at once, on the caller's thread. The listener is looked up
        // when the answer comes, so without Initialize nothing is raised.
        Answer(OnWorker(outcome =>
        {
            if (outcome == Outcome.Succeed) _listener?.Invoke(what, json);
        }));
    }
}
