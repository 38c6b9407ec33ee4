namespace Client.Common.Files;

/// <summary>Tells a full disk from other failures. A used-up quota counts as one: there, too, the player has to make room.</summary>
static class DiskFull
{
    const int NoSpaceLeft = 28;                                 // Linux and macOS
    const int LinuxQuota = 122, MacQuota = 69;
    const int WindowsDiskFull = unchecked((int)0x80070070);
    const int WindowsHandleDiskFull = unchecked((int)0x80070027);
    const int WindowsQuota = unchecked((int)0x8007050F);

    public static bool Caused(Exception error) => error is IOException &&
        (error.HResult is NoSpaceLeft or LinuxQuota or MacQuota or WindowsDiskFull or WindowsHandleDiskFull or WindowsQuota
            || error.Message.Contains("Disk full", StringComparison.Ordinal));
}
