namespace Protocol;

/// <summary>The product's keys and ids at the outside services.</summary>
public sealed class ServiceSettings
{
    /// <summary>The ad mediation's key, the value of its parameter "eifc", and the ad unit of interstitials.</summary>
    public required string AdsKey { get; init; }
    public required string AdsBuildValue { get; init; }
    public required string InterstitialAdUnit { get; init; }

    /// <summary>The consent service's settings id, for when the server names none.</summary>
    public required string ConsentSettingsId { get; init; }

    public required string AttributionAppToken { get; init; }

    /// <summary>The attribution service's tokens of the events "Purchase" and "CustomEvent".</summary>
    public required Dictionary<string, string> AttributionEvents { get; init; }

    public required string SocialAppId { get; init; }
    public required string SocialClientToken { get; init; }

    /// <summary>The base address of the social network's HTTP interface, ending in a slash.</summary>
    public required string SocialAddress { get; init; }

    public required string GoogleWebClientId { get; init; }

    public required string SupportDomain { get; init; }
    public required string SupportAppId { get; init; }

    /// <summary>The operator's statistics site, to which support agents get a link; in the form https://HOST.</summary>
    public required string SupportSite { get; init; }

    /// <summary>The salt of an enciphered link's check value: 12 characters.</summary>
    public required string LinkSalt { get; init; }
}
