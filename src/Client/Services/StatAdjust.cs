namespace Client.Services;

/// The attribution service: a desktop has none.
static class StatAdjust
{
    /// Its id for this device.
    public static string? _adid { get; private set; }
}
