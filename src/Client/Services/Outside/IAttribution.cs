namespace Client.Services.Outside;

/// <param name="Parameters">The callback parameters, in order.</param>
sealed record AttributionEvent(string Token, List<KeyValuePair<string, string>> Parameters)
{
    public (double Amount, string Currency, string TransactionId)? Revenue { get; init; }
}

/// <summary>The install attribution service. It answers on the main thread.</summary>
interface IAttribution
{
    /// <summary>Starts the service with verbose logs, sending in the background, and deferred deep links.</summary>
    void Start(string appToken, bool isProduction, string socialAppId);

    void IsEnabled(Action<bool> answer);
    void GetDeviceId(Action<string?> answer);
    void Track(AttributionEvent attributionEvent);

    /// <summary>Tells what may be shared with a partner.</summary>
    void SetSharingOptions(string partner, IReadOnlyDictionary<string, string> options);
}
