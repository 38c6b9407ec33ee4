namespace Advertisement;

/// <summary>Settings for all generators. Times are in milliseconds.</summary>
sealed class AdvertisementAdvancedSettings
{
    AdvertisementAdvancedSettings() { }

    public static AdvertisementAdvancedSettings Instance { get; } = new();

    /// <summary>The time allowed for one load. It is up to each kind of advert to keep to it.</summary>
    public long LoadTimeoutInterval { get; set; } = 30_000;

    /// <summary>Whether the manager disables a generator after a failed load, and for how long.</summary>
    public bool IsDisableGeneratorIfLoadFailed { get; set; }
    public long DisableIntervalWhileLoadFailed { get; set; } = 300_000;
}
