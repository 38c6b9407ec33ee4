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

    /// <summary>The id of a built-in text.</summary>
    const int AlreadyRunning = 10106;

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

    /// <summary>Tells the player and returns null if another process holds the folder.</summary>
    public static DataFolder? TryHold(Options options)
    {
        var path = Folders.DataPath(options.Data);
        if (FolderLock.TryHold(path) is { } held) return new DataFolder(path, held, options.IsPlayed);
        // A game that is just starting for the first time has saved no language yet. It will take the system's.
        var language = ConfigUtil.LanguageIn(path)
            ?? LoginModel.GetLangId(options.Language ?? Languages.NameOf(DesktopWindow.SystemLanguage));
        Player.TellFailure(options, $"{LoginModel.GetErrLabelIn(language, AlreadyRunning)}\n{path}");
        return null;
    }

    /// <summary>Deletes everything that earlier runs have left.</summary>
    public void Clear()
    {
        if (!Directory.Exists(_path) || NoAccess.To(_path)) return;             // the client tells the player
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
