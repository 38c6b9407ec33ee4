namespace Client.Resources;

/// <summary>Download priorities by name. Larger is more urgent.</summary>
enum PRE_DOWNLOAD_ORDER
{
    DRAGON_SENCE = 0,
    DRAGON_TRIAL = 1,
    IAP_PROMOTE = 2,
    WORLD_MAP_ASSET = 3,
    FREE_MAP_BUILD = 4,
    DECORATION = 5,

    /// <summary>Files of the base update, and files that a loader is waiting for.</summary>
    NORMAL_DOWNLOAD = 10,
    FORCE_DOWNLOAD = 11,

    /// <summary>Downloaded and waiting to be saved.</summary>
    HAS_DOWNLOADED = 100,
    RE_DOWNLOAD = 101,
}
