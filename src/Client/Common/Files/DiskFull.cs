namespace Client.Common.Files;

static class DiskFull
{
    const int NoSpaceLeft = 28;                                 // Linux and macOS
    const int WindowsDiskFull = unchecked((int)0x80070070);
    const int WindowsHandleDiskFull = unchecked((int)0x80070027);

    public static bool Caused(Exception error) => error is IOException &&
        (error.HResult is NoSpaceLeft or WindowsDiskFull or WindowsHandleDiskFull
            || error.Message.Contains("Disk full", StringComparison.Ordinal));
}
