using System.Collections;

namespace Client.Services;

/// <summary>Stand-in for the install attribution service, which doesn't exist on desktops.</summary>
static class StatAdjust
{
    /// <summary>The attribution service's id for this device.</summary>
    public static string? _adid { get; private set; }

    public static string appToken => "";

    /// <summary>Players on the server's white list are testers, whom the service doesn't count.</summary>
    public static bool IsWhiteListUser { get; set; }

    public static void Init() => StandIn.Note($"Attribution starts{(IsWhiteListUser ? " for a tester" : "")}");

    public static void TrackTokenName(string token, Dictionary<string, string>? parameters) =>
        StandIn.Note($"Attribution event with {parameters?.Count ?? 0} parameters");

    public static void TrackCustomEvent(Hashtable? param) => StandIn.Note($"Custom attribution event with {param?.Count ?? 0} parameters");

    public static void TrackRevenueToken(string token, double amount, string currency, string certificate, string productID) =>
        StandIn.Note($"Revenue of {amount} {currency} for {productID}");
}
