/*
 * Notes what the client reports to analytics, and answers its requests for ids with texts that
 * begin with Mark, treating Cancel like Fail.
 */
using Client.Services.Outside;

namespace Launcher.Services;

sealed class AnalyticsStandIn() : StandIn("analytics"), IAnalytics
{
    public string AppId => Mark + "analytics";

    public void CheckDependencies(Action<string?> answer)
    {
        Note("start");
        Answer(outcome => answer(outcome == Outcome.Succeed ? null : Trouble));
    }

    public void GetInstanceId(Action<string> answer) => Answer(outcome => answer(outcome == Outcome.Succeed ? Mark + "instance" : ""));

    public void GetPushToken(Action<string> answer) => Answer(outcome => answer(outcome == Outcome.Succeed ? Mark + "secret-push" : ""));

    public void ListenToMessages(Action onMessage) { }

    public void SetConsent(IReadOnlyDictionary<ConsentType, ConsentStatus> consent) => Note("consent " + List(consent));

    /// <summary>
    /// The address is left out, since notes are shown and logged.
    /// </summary>
    public void MeasureConversion(string email) => Note("measure a conversion by an e-mail address");

    /// <summary>
    /// Without parameters the line would end in a space, hence the trim: "event open " becomes
    /// "event open".
    /// </summary>
    public void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters) =>
        Note($"event {name} {List(parameters)}".TrimEnd());
}
