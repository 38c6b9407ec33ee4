using Client.App;
using Client.Data;
using Engine;

namespace Client.Desktop;

/// <summary>
/// Holds the data folder for this process until it is disposed of, because a second game would overwrite the progress of the first. The
/// system drops the lock of a process that was killed, so the file that stays behind locks nothing. A player's run keeps its log here.
/// </summary>
sealed class DataFolder : IDisposable
{
    const string LockName = "running.lock", LogName = "log.txt";

    /// <summary>The id of a built-in text.</summary>
    const int AlreadyRunning = 10106;

    /// <summary>The error codes for a locked file on Windows, Linux and macOS.</summary>
    static readonly int[] s_locked = [unchecked((int)0x80070020), 11, 35];

    readonly string _path;
    readonly FileStream? _lock;
    readonly PlayerLog? _log;

    DataFolder(string path, bool isPlayed)
    {
        _path = path;
        try
        {
            _lock = new FileStream(Path.Combine(Folders.CreateData(path), LockName), FileMode.OpenOrCreate, FileAccess.ReadWrite,
                FileShare.None);
            if (!isPlayed) return;
            _log = new PlayerLog(Path.Combine(path, LogName));
            Console.Error.WriteLine($"Your game is saved in {path}. What the program logs goes to {LogName} there.");
        }
        catch (Exception error) when (error is UnauthorizedAccessException || error is IOException && !s_locked.Contains(error.HResult))
        {
            // Nobody can write to this folder, so there is nothing to guard. The client tells the player.
        }
    }

    /// <summary>Tells the player and returns null if another process holds the folder.</summary>
    public static DataFolder? TryHold(Options options)
    {
        var path = Folders.DataPath(options.Data);
        try
        {
            return new DataFolder(path, options.IsPlayed);
        }
        catch (IOException)
        {
            Player.TellFailure(options, $"{LoginModel.GetErrLabelIn(ConfigUtil.LanguageIn(path), AlreadyRunning)}\n{path}");
            return null;
        }
    }

    /// <summary>Deletes everything that earlier runs have left.</summary>
    public void Clear()
    {
        foreach (var folder in Directory.GetDirectories(_path)) Directory.Delete(folder, recursive: true);
        foreach (var file in Directory.GetFiles(_path).Where(static file => Path.GetFileName(file) != LockName)) File.Delete(file);
    }

    public void Dispose()
    {
        _log?.Dispose();
        _lock?.Dispose();
    }
}
