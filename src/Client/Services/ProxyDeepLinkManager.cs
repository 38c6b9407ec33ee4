namespace Client.Services;

/// <summary>Stand-in for the handling of links that open the game.</summary>
static class ProxyDeepLinkManager
{
    public static void OnGameLoadFinished() => StandIn.Note("Links into the game can be followed now");
}
