/*
 * Fills all nine places of a ServiceSet with one object, so that callers need no null checks where
 * there are no outside services. Requests with an answer callback are mostly answered inside the
 * call itself, before it returns, with a failure or an empty value; commands and event listeners
 * are dropped. Callers must therefore be ready for an answer that comes before their next
 * statement runs. OutsideServices begins with this set and recognises it by reference.
 */
namespace Client.Services.Outside;

/// <summary>Stands for every service whose library is missing. It never starts, ignores events, and fails each request at once.</summary>
sealed class AbsentService : IAdMediation, IConsentService, IAttribution, IAnalytics, ISocialNetwork, ISupport, IGoogleSignIn,
    IAppleSignIn, IGameCenter
{
    public const string Reason = "not available on this platform";

    /// <summary>
    /// One result serves every failed request. Its IsCancelled stays false, so callers see an error
    /// and not a player who gave up.
    /// </summary>
    static readonly SocialResult s_failure = new(Reason);
    /// <summary>
    /// Must stay above All: static initialisers run from top to bottom, and in the other order the
    /// set would hold nine nulls.
    /// </summary>
    static readonly AbsentService s_none = new();

    /// <summary>
    /// Has to remain one stored object. ArePresent compares references, so a getter that built a
    /// new set on each read would make the services look present.
    /// </summary>
    public static ServiceSet All { get; } = new(s_none, s_none, s_none, s_none, s_none, s_none, s_none, s_none, s_none);

    /// <summary>
    /// Serves the ad, consent and social interfaces at once, so changing it for one changes it for
    /// all three.
    /// </summary>
    public bool IsInitialized => false;
    public string AppId => "";

    // ---- ad mediation

    public bool IsInGdprRegion => false;
    /// <summary>
    /// The listener is discarded, so nobody hears of a load or a display, not even of a failed one.
    /// </summary>
    public Action<InterstitialEvent, string, int>? InterstitialListener { set { } }
    /// <summary>
    /// Keeps the interface's rule that a failed start calls nothing: code that waits for onReady
    /// waits for good.
    /// </summary>
    public void Initialize(string sdkKey, bool isVerbose, IReadOnlyDictionary<string, string> extraParameters, Action onReady) { }
    public void SetUserId(string userId) { }
    public void LoadInterstitial(string adUnit) { }
    public bool IsInterstitialReady(string adUnit) => false;
    public void ShowInterstitial(string adUnit) { }
    public void ShowMediationDebugger() { }

    // ---- consent

    public IReadOnlyList<ConsentRecord> Consents => [];
    /// <summary>
    /// onError runs before this method returns, and onReady is left out.
    /// </summary>
    public void Initialize(string settingsId, bool isDebug, Action<bool, string> onReady, Action<string> onError) => onError(Reason);
    /// <summary>
    /// Throws because there is no dialog whose dismissal could ever be reported. Callers have to
    /// check first that the service has started.
    /// </summary>
    public void ShowFirstLayer(Action<string, IReadOnlyList<ConsentRecord>> onDismiss) => throw new NotSupportedException(Reason);

    // ---- attribution

    public void Start(string appToken, bool isProduction, string socialAppId) { }
    public void IsEnabled(Action<bool> answer) => answer(false);
    public void GetDeviceId(Action<string?> answer) => answer(null);
    public void Track(AttributionEvent attributionEvent) { }
    public void SetSharingOptions(string partner, IReadOnlyDictionary<string, string> options) { }

    // ---- analytics

    public void CheckDependencies(Action<string?> answer) => answer(Reason);
    public void GetInstanceId(Action<string> answer) => answer("");
    public void GetPushToken(Action<string> answer) => answer("");
    public void ListenToMessages(Action onMessage) { }
    public void SetConsent(IReadOnlyDictionary<ConsentType, ConsentStatus> consent) { }
    public void MeasureConversion(string email) { }
    public void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters) { }

    // ---- the social network

    public string ClientToken => "";
    public SocialToken? Token => null;
    /// <summary>
    /// The only state in this class that can change. It just gives back what was last set, so code
    /// that switches the mode and later restores it works here too.
    /// </summary>
    public bool UsesFeedDialog { get; set; }
    /// <summary>
    /// Completes although nothing has started; the caller learns of the failure from IsInitialized,
    /// which is still false.
    /// </summary>
    public void Initialize(Action completion) => completion();
    public void ActivateApp() { }
    public void LogAppEvent(string name, float? valueToSum) { }
    public void LogPurchase(float amount, string currency, IReadOnlyDictionary<string, object>? parameters) { }
    public void LogIn(IReadOnlyList<string> readPermissions, Action<SocialResult?> answer) => answer(s_failure);
    public void LogOut() { }
    public void Request(HttpMethod method, string path, Action<SocialResult?> answer) => answer(s_failure);
    public void ShareLink(Uri link, Action<SocialResult?> answer) => answer(s_failure);
    public void AppRequest(string? message, IReadOnlyList<string>? to, IReadOnlyList<string>? filters, string? data, string? title,
        Action<SocialResult?> answer) => answer(s_failure);

    // ---- support

    public void Initialize(string domain, string appId, Action<SupportEvent, string> listener) { }
    public void LogIn(string? userId, SupportUser? user) { }
    public void UpdateUser(SupportUser user) { }
    public void SetLanguage(string? language) { }
    public void Show(string entranceId, string? welcomeMessage) { }
    public void FetchUnreadCount() { }

    // ---- sign-in and the game centre

    public void Configure(string webClientId) => throw new NotSupportedException(Reason);
    /// <summary>
    /// Throws at the call, before there is a task, so code that only inspects a task's outcome
    /// won't notice it.
    /// </summary>
    public Task<GoogleUser?> SignIn() => throw new NotSupportedException(Reason);
    public void SignOut() { }

    public bool IsSupported => false;
    public void Start(Action<string> onRevoked) { }
    public void SignIn(string nonce, Action<object?> onCredential, Action<AppleError> onError) =>
        onError(new AppleError("NotHandled", Reason));
    public void IsRevoked(string userId, Action<bool> answer, Action<AppleError> onError) => onError(new AppleError("NotHandled", Reason));

    public LocalUser? LocalUser => null;
    /// <summary>
    /// As with CheckDependencies, the text is the error, and null would report a success.
    /// </summary>
    public void Authenticate(Action<string?> answer) => answer(Reason);
    public void ShowLeaderboard() { }
    public void ShowAchievements() { }
    public void ReportProgress(string? achievement, double percent, Action<bool> answer) => answer(false);
    public void ReportScore(string leaderboard, long score, Action<bool> answer) => answer(false);
}
