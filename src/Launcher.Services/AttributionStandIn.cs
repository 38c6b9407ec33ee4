/*
 * Plays the attribution service: events and settings become notes, while the questions whether it
 * is enabled and which device this is are answered by the set outcome.
 */
using Client.Services.Outside;

namespace Launcher.Services;

/// <summary>With any outcome but Succeed, the service counts as disabled.</summary>
sealed class AttributionStandIn() : StandIn("attribution"), IAttribution
{
    public void Start(string appToken, bool isProduction, string socialAppId) =>
        Note("start in " + (isProduction ? "production" : "the sandbox"));

    public void IsEnabled(Action<bool> answer) => Answer(outcome => answer(outcome == Outcome.Succeed));

    public void GetDeviceId(Action<string?> answer) => Answer(outcome => answer(outcome == Outcome.Succeed ? Mark + "device" : null));

    public void Track(AttributionEvent attributionEvent)
    {
        var parameters = List(attributionEvent.Parameters);
        // The invariant culture keeps the decimal point in the revenue on every computer. The trim
        // below removes the spaces that empty parts leave at the end.
        var line = FormattableString.Invariant($"event {attributionEvent.Token} {parameters} {attributionEvent.Revenue}");
        Note(line.TrimEnd());
    }

    public void SetSharingOptions(string partner, IReadOnlyDictionary<string, string> options) => Note($"{partner} {List(options)}");
}
