namespace DevServer.Assets;

/// <summary>Calls back, on a thread of its own, when the files below a folder have been edited and then left alone for a moment.</summary>
sealed class ContentWatch : IDisposable
{
    const int Rest = 1000;          // milliseconds

    readonly FileSystemWatcher _watcher;
    readonly Timer _timer;

    /// <summary>Throws an IOException if the system can watch no more folders.</summary>
    public ContentWatch(string folder, Action edited)
    {
        _timer = new Timer(_ => edited());
        _watcher = new FileSystemWatcher(folder) { IncludeSubdirectories = true };
        _watcher.Created += Wait;
        _watcher.Changed += Wait;
        _watcher.Deleted += Wait;
        _watcher.Renamed += Wait;
        _watcher.EnableRaisingEvents = true;
    }

    void Wait(object sender, FileSystemEventArgs change) => _timer.Change(Rest, Timeout.Infinite);

    public void Dispose()
    {
        _watcher.Dispose();
        _timer.Dispose();
    }
}
