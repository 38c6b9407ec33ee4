using DevServer.Game;
using DevServer.Web;
using Microsoft.AspNetCore.Builder;
using Packer.Publishing;

namespace DevServer.Assets;

/// <summary>
/// The web server with the assets on it: publishes the content under its own address and offers the result. Any thread may call.
/// </summary>
public sealed class AssetServer : IDisposable
{
    readonly Lock _publishing = new();
    readonly HashSet<string> _warned = [];
    readonly ServerOptions _options;
    readonly FaultList _faults;
    readonly AssetFiles _files;
    readonly WebApplication _web;
    readonly bool _isTemporary;

    /// <summary>Starts the server, and publishes the content. A FormatException tells the mistakes in it.</summary>
    /// <param name="port">0 takes a free one. The ports in the options don't count here.</param>
    /// <param name="faults">A list that is shared with a game server; null for one of its own.</param>
    /// <param name="addRoutes">Adds what else the web server answers.</param>
    public AssetServer(ServerOptions options, int port, FaultList? faults = null, Action<WebApplication>? addRoutes = null)
    {
        _options = options;
        _faults = faults ?? new();
        _files = new AssetFiles(_faults);
        _web = WebServer.Start(port, _faults, _files.Answer, addRoutes);
        Address = _web.Urls.First();
        ReloadFlag = options.TellsEdits ? 1 : 0;

        // Only one server can hold a port, so a folder named after it has one writer. A port that the system picks differs in
        // each run, so its folder is temporary, as is that of somebody who can't write beside the content.
        Folder = options.ReadyAssets ?? Path.GetFullPath(Path.Combine(options.Content, "..", "artifacts", $"assets-{port}"));
        _isTemporary = options.ReadyAssets == null && (port == 0 || !Publisher.CanWrite(Folder));
        if (_isTemporary) Folder = Directory.CreateTempSubdirectory("assets-").FullName;
        _files.Folder = Folder;
        try
        {
            if (options.ReadyAssets == null) Publish(options.Progress);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>In the form http://HOST:PORT.</summary>
    public string Address { get; }

    /// <summary>Where the published files lie.</summary>
    public string Folder { get; }

    /// <summary>The copies that would be installed with a client.</summary>
    public string ShippedFolder => Path.Combine(Folder, Publisher.ShippedFolder);

    /// <summary>The "reload_flag" of the metas from now on.</summary>
    public int ReloadFlag { get; set; }

    /// <summary>Hears of each request for an asset that isn't there, on the server's threads.</summary>
    public Action<string>? Log
    {
        set => _files.Log = value;
    }

    /// <summary>The most recent requests for assets, oldest first.</summary>
    public AssetRequest[] Requests => _files.Requests;

    /// <summary>Publishes what has changed in the content since the last call.</summary>
    public Published Publish() => Publish(progress: null);

    Published Publish(Action<int, int>? progress)
    {
        lock (_publishing)
            return _options.ReadyAssets != null
                ? Publisher.ReadPublished(Folder, Address)
                : Publisher.Publish(new PublishOptions(_options.Content, Folder, Address)
                {
                    Overlay = _options.Overlay,
                    ReloadFlag = ReloadFlag,
                    LeavesOutBroken = _options.LeavesOutBroken,
                    SpareCache = _options.SpareCache,
                    Warn = WarnOnce,
                    Progress = progress,
                });
    }

    /// <summary>Adds a fault such as "flip ui/* 2".</summary>
    public void AddFault(string line) => _faults.Add(line);

    public void Dispose()
    {
        ((IDisposable)_web).Dispose();
        if (!_isTemporary) return;
        lock (_publishing)
        {
            try
            {
                Directory.Delete(Folder, recursive: true);
            }
            catch (DirectoryNotFoundException)
            {
                // A program that has to end at once is just deleting all its temporary files.
            }
        }
    }

    void WarnOnce(string text)
    {
        if (_warned.Add(text)) _options.Warn($"warning: {text}");
    }
}
