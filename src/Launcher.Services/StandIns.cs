using System.Globalization;
using Client.Services.Outside;

namespace Launcher.Services;

/// <summary>
/// The stand-ins for all outside services. The launcher offers them to the client, which takes them only in a development build.
/// </summary>
static class StandIns
{
    public static readonly AdsStandIn Ads = new();
    public static readonly ConsentStandIn Consent = new();
    public static readonly AttributionStandIn Attribution = new();
    public static readonly AnalyticsStandIn Analytics = new();
    public static readonly SocialStandIn Social = new();
    public static readonly SupportStandIn Support = new();
    public static readonly GoogleStandIn Google = new();
    public static readonly AppleStandIn Apple = new();
    public static readonly GameCenterStandIn GameCenter = new();
    public static readonly VideoStandIn Video = new();

    static readonly StandIn[] s_all = [Ads, Consent, Attribution, Analytics, Social, Support, Google, Apple, GameCenter, Video];

    /// <summary>What the stand-ins have been given, oldest first.</summary>
    public static List<string> Calls { get; } = [];

    public static string Names => string.Join(", ", s_all.Select(static standIn => standIn.Name));

    public static void AskForAll() => Array.ForEach(s_all, static standIn => standIn.Asks = true);

    public static StandIn? Find(string name) => Array.Find(s_all, standIn => standIn.Name == name);

    public static void Offer() =>
        OutsideServices.Offer(new ServiceSet(Ads, Consent, Attribution, Analytics, Social, Support, Google, Apple, GameCenter));

    /// <summary>
    /// Takes "NAME OUTCOME [SECONDS]", and returns false if it is wrong. With the outcome "ask" the player chooses. For the ad mediation,
    /// the word "gdpr" puts the player into that region.
    /// </summary>
    public static bool Set(string line)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToList();
        var isInGdprRegion = words is ["ads", ..] && words.Remove("gdpr");
        var delay = 0.0;
        if (words.Count is not (2 or 3) || Find(words[0]) is not { } standIn) return false;
        if (words.Count == 3 && !double.TryParse(words[2], NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out delay))
            return false;
        var outcome = Array.Find(Enum.GetNames<Outcome>(), name => name.Equals(words[1], StringComparison.OrdinalIgnoreCase));
        if (outcome == null && words[1] != "ask") return false;
        standIn.Asks = outcome == null;
        standIn.Forced = outcome == null ? null : Enum.Parse<Outcome>(outcome);
        standIn.Delay = delay;
        Ads.ReportsGdpr |= isInGdprRegion;
        return true;
    }
}
