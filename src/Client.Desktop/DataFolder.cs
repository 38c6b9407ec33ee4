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
    const int NoAccessText = 10104, AlreadyRunning = 10106;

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
    /// another user.
    /// </summary>
    public static DataFolder? TryHold(Options options)
    {
        var path = Folders.DataPath(options.Data);
        var held = FolderLock.TryHold(path);
        if (held != null && CanEnter(path)) return new DataFolder(path, held, options.IsPlayed);
        // A game that is just starting for the first time has saved no language yet. It will take the system's.
        var language = ConfigUtil.LanguageIn(path)
            ?? LoginModel.GetLangId(options.Language ?? Languages.NameOf(DesktopWindow.SystemLanguage));
        Player.TellFailure(options, $"{LoginModel.GetErrLabelIn(language, held == null ? AlreadyRunning : NoAccessText)}\n{path}");
        held?.Dispose();
        return null;
    }

    static bool CanEnter(string path)
    {
        try
        {
            Folders.CreateTemporary(path);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return !NoAccess.Caused(error);         // the start tells of anything else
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
