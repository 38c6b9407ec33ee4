using Client.App;
using Protocol;

namespace Client.Services.Outside;

/// <summary>
/// The outside services that this run uses. They need accounts and a phone's libraries, so all are absent, unless the launcher of a
/// development build has offered stand-ins.
/// </summary>
static class OutsideServices
{
    static ServiceSet? s_offered;
    static bool s_isDecided;

    public static ServiceSet Current { get; private set; } = AbsentService.All;

    public static bool ArePresent => !ReferenceEquals(Current, AbsentService.All);

    public static ServiceSettings Settings => Deployment.Current.Services;

    /// <summary>The base address of the social network's HTTP interface, ending in a slash.</summary>
    public static string SocialAddress { get; set; } = Settings.SocialAddress;

    /// <summary>The clock of the consent's age and of the adverts' expiry.</summary>
    public static TimeProvider Clock { get; set; } = TimeProvider.System;

    public static void Offer(ServiceSet standIns) => s_offered = standIns;

    /// <summary>Only the first call counts. It comes before any script has run, because scripts can write Const.IS_RELEASE.</summary>
    public static void Decide()
    {
        if (!s_isDecided && !Const.IS_RELEASE && s_offered != null) Current = s_offered;
        s_isDecided = true;
    }
}
