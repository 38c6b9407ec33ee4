using Client.Common;
using Client.Common.Containers;
using Client.Data;
using Engine.Frames;

namespace Client.Resources;

/// <summary>Callbacks that wait for downloaded files. Whoever adds one requests the download. Main thread only.</summary>
sealed class DownloadWaits
{
    const int Interval = 5;             // frames

    readonly OrderedDictionary<(string Package, string File), List<Callback?>> _waits = [];

    public void Add(string package, string file, Callback? callback) => _waits.GetOrCreate((package, file)).Add(callback);

    public void Clear() => _waits.Clear();

    /// <summary>Call once a frame. After the login, every fifth frame runs the callbacks whose files have arrived, oldest first.</summary>
    public void Step()
    {
        if (Clock.Frame % Interval != 0 || !BinDatabase.LoginOver) return;
        for (var i = 0; i < _waits.Count; i++)
        {
            var ((package, file), callbacks) = _waits.GetAt(i);
            if (!AssetUpdateManager.IsAssetDownloaded(package, file, false, BundleFile.Urgent)) continue;
            _waits.RemoveAt(i--);
            foreach (var callback in callbacks) callback.CallAll($"the download of '{file}'");
        }
    }
}
