namespace Client.Services;

/// <summary>The attribution service: a desktop has none.</summary>
static class StatAdjust
{
    /// <summary>Its id for this device.</summary>
    public static string? _adid { get; private set; }
}
