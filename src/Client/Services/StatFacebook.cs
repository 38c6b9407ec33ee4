namespace Client.Services;

/// <summary>Stand-in for the social network's app events.</summary>
static class StatFacebook
{
    public static void Init() => StandIn.Note("The social network's adapter starts");

    public static void LogEvent(string name, float valueToSum) => StandIn.Note($"Social event {name}, value {valueToSum}");

    public static void LogPurchase(float price, string currency, Dictionary<string, object> parameters) =>
        StandIn.Note($"Social purchase of {price} {currency}, {string.Join(", ", parameters)}");

    public static string GetFacebookAppId() => "";

    public static string GetFacebookClientToken() => "";
}
