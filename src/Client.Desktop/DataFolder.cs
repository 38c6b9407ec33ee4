using Client.App;
using Client.Common.Files;
using Client.Data;
using Engine;
using Engine.Desktop;

namespace Client.Desktop;

/// <summary>The folder in which this process keeps the player's data, and the log of a player's run, until it is disposed of.</summary>
sealed class DataFolder : IDisposable
{
    const string LogName = "log.txt";

    /// <summary>The ids of built-in texts.</summary>
    const int NoAccessText = 10104, AlreadyRunning = 10106, NoRoom = 10109;

    readonly string _path;
    readonly FolderLock _lock;
    readonly PlayerLog? _log;

    DataFolder(string path, FolderLock held, bool isPlayed)
    {
        _path = path;
        _lock = held;
        if (!isPlayed) return;
        try
        {
            _log = new PlayerLog(Path.Combine(path, LogName));
            Console.Error.WriteLine($"Your game is saved in {path}. What the program logs goes to {LogName} there.");
        }
        catch (Exception error) when (error is UnauthorizedAccessException or IOException)
        {
            // Nobody can write to this folder. The client tells the player.
        }
    }

    /// <summary>
    /// Tells the player and returns null if another process holds the folder, or if it can't be made or entered, as when it belongs to
    /// another user or the disk is full.
    /// </summary>
    public static DataFolder? TryHold(Options options)
    {
        var path = Folders.DataPath(options.Data);
        var held = FolderLock.TryHold(path);
        var obstacle = held == null ? AlreadyRunning : ObstacleTo(path);
        if (held != null && obstacle == null) return new DataFolder(path, held, options.IsPlayed);
        // A game that is just starting for the first time has saved no language yet. It will take the system's.
        var language = ConfigUtil.LanguageIn(path)
            ?? LoginModel.GetLangId(options.Language ?? Languages.NameOf(DesktopWindow.SystemLanguage));
        Player.TellFailure(options, $"{LoginModel.GetErrLabelIn(language, obstacle!.Value)}\n{path}");
        held?.Dispose();
        return null;
    }

    /// <summary>The text that tells why the folder can't be used, or null.</summary>
    static int? ObstacleTo(string path)
    {
        try
        {
            Folders.CreateTemporary(Folders.CreatePrivate(path));
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (DiskFull.Caused(error)) return NoRoom;
            // A user without files of his own may have a home that is no folder. The start tells of anything else.
            return error is DirectoryNotFoundException || NoAccess.Caused(error) ? NoAccessText : null;
        }
    }

    /// <summary>Deletes everything that earlier runs have left.</summary>
    public void Clear()
    {
        if (NoAccess.To(_path)) return;             // the client tells the player
        foreach (var folder in Directory.GetDirectories(_path)) Directory.Delete(folder, recursive: true);
        foreach (var file in Directory.GetFiles(_path))
            if (Path.GetFileName(file) != FolderLock.FileName) File.Delete(file);
    }

    public void Dispose()
    {
        _log?.Dispose();
        _lock.Dispose();
    }
}
