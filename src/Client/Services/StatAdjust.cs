namespace Client.Services;

/// <summary>Stand-in for the install attribution service, which doesn't exist on desktops.</summary>
static class StatAdjust
{
    /// <summary>The attribution service's id for this device.</summary>
    public static string? _adid { get; private set; }
}
