namespace Client.Services.Outside;

enum ConsentType { AdStorage, AnalyticsStorage, AdUserData, AdPersonalization }

enum ConsentStatus { Granted, Denied }

/// <summary>The analytics service, with its push messages. It answers on the main thread.</summary>
interface IAnalytics
{
    string AppId { get; }

    /// <summary>The answer is null if the service can be used, and otherwise says why not.</summary>
    void CheckDependencies(Action<string?> answer);

    void GetInstanceId(Action<string> answer);
    void GetPushToken(Action<string> answer);
    void ListenToMessages(Action onMessage);
    void SetConsent(IReadOnlyDictionary<ConsentType, ConsentStatus> consent);
    void MeasureConversion(string email);

    /// <summary>The values are texts, whole numbers or doubles.</summary>
    void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters);
}
