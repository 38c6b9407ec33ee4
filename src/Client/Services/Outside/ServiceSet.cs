namespace Client.Services.Outside;

/// <summary>One implementation of each outside service.</summary>
sealed record ServiceSet(
    IAdMediation Ads, IConsentService Consent, IAttribution Attribution, IAnalytics Analytics, ISocialNetwork Social, ISupport Support,
    IGoogleSignIn Google, IAppleSignIn Apple, IGameCenter GameCenter);
