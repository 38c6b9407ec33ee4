namespace Client.Common.Files;

static class NoAccess
{
    const int ReadOnlyFileSystem = 30;                          // Linux and macOS
    const int WindowsWriteProtected = unchecked((int)0x80070013);

    /// <summary>Whether the folder can't be written, or has gone, as with a stick that was pulled out.</summary>
    public static bool To(string folder)
    {
        try
        {
            var probe = Path.Combine(folder, "access.probe");
            new FileStream(probe, FileMode.Create, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose).Dispose();
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return Caused(error) || !Directory.Exists(folder);
        }
    }

    public static bool Caused(Exception error) =>
        error is UnauthorizedAccessException or IOException { HResult: ReadOnlyFileSystem or WindowsWriteProtected };
}
