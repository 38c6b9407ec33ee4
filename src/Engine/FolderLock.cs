namespace Engine;

/// <summary>
/// Holds a folder for this process until it is disposed of, because a second program would overwrite what the first one saves there. The
/// system drops the lock of a process that was killed, so the file that stays behind locks nothing.
/// </summary>
public sealed class FolderLock : IDisposable
{
    public const string FileName = "running.lock";

    /// <summary>The error codes for a locked file on Windows, Linux and macOS.</summary>
    static readonly int[] s_locked = [unchecked((int)0x80070020), 11, 35];

    readonly FileStream? _file;

    FolderLock(FileStream? file) => _file = file;

    /// <summary>
    /// Makes the folder if it is missing. Returns null if another process holds it. A folder to which nobody can write counts as free:
    /// there is nothing to guard.
    /// </summary>
    public static FolderLock? TryHold(string folder)
    {
        try
        {
            var path = Path.Combine(Folders.CreatePrivate(folder), FileName);
            return new FolderLock(new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return s_locked.Contains(error.HResult) ? null : new FolderLock(null);
        }
    }

    public void Dispose() => _file?.Dispose();
}
