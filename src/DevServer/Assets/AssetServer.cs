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
    readonly WebApplication _web;
    readonly AssetFiles _files;
    readonly FaultList _faults;

    /// <summary>Null if the folder is served as it is.</summary>
    readonly PublishOptions? _options;

    readonly bool _isTemporary;
    readonly Action<string> _warn;

    AssetServer(string? content, string? ready, int port, string? overlay, FaultList faults, Action<WebApplication>? addRoutes,
        bool leavesOutBroken = false, string? spareCache = null, Action<string>? warn = null)
    {
        _faults = faults;
        _warn = warn ?? Console.Error.WriteLine;
        _files = new AssetFiles(faults);
        _web = WebServer.Start(port, faults, _files.Answer, addRoutes);
        Address = _web.Urls.First();

        // Only one server can hold a port, so a folder named after it has one writer. A port that the system picks differs in
        // each run, so its folder is temporary, as is that of somebody who can't write beside the content.
        Folder = ready ?? Path.GetFullPath(Path.Combine(content!, "..", "artifacts", $"assets-{port}"));
        _isTemporary = ready == null && (port == 0 || !Publisher.CanWrite(Folder));
        if (_isTemporary) Folder = Directory.CreateTempSubdirectory("assets-").FullName;
        _files.Folder = Folder;
        if (content == null) return;
        _options = new PublishOptions(content, Folder, Address)
        {
            Overlay = overlay,
            LeavesOutBroken = leavesOutBroken,
            Warn = WarnOnce,
        };
        if (spareCache != null) _options = _options with { SpareCache = spareCache };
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

    /// <summary>Starts the server and publishes the content. A FormatException tells the mistakes in it.</summary>
    /// <param name="port">0 takes a free one.</param>
    /// <param name="overlay">A folder laid out like the content, whose files are published too and win over it.</param>
    /// <param name="faults">A list that is shared with a game server; null for one of its own.</param>
    /// <param name="addRoutes">Adds what else the web server answers.</param>
    /// <param name="progress">Hears how many sources have been made, and how many there are.</param>
    /// <param name="leavesOutBroken">Publishes what is sound, and warns of the mistakes.</param>
    /// <param name="reloadFlag">The "reload_flag" of the metas.</param>
    /// <param name="spareCache">See <see cref="PublishOptions.SpareCache"/>; null takes the usual one.</param>
    /// <param name="warn">Hears what the author of the content should look at, once for each case; null prints it.</param>
    public static AssetServer Start(string content, int port, string? overlay = null, FaultList? faults = null,
        Action<WebApplication>? addRoutes = null, Action<int, int>? progress = null, bool leavesOutBroken = false,
        int reloadFlag = 0, string? spareCache = null, Action<string>? warn = null)
    {
        var server = new AssetServer(content, null, port, overlay, faults ?? new(), addRoutes, leavesOutBroken, spareCache, warn)
        {
            ReloadFlag = reloadFlag,
        };
        try
        {
            server.Publish(progress);
            return server;
        }
        catch
        {
            server.Dispose();
            throw;
        }
    }

    /// <summary>Serves a folder that was published before, and writes nothing into it.</summary>
    public static AssetServer StartReady(string folder, int port, FaultList faults, Action<WebApplication> addRoutes) =>
        new(null, folder, port, null, faults, addRoutes);

    /// <summary>Publishes what has changed in the content since the last call.</summary>
    public Published Publish(Action<int, int>? progress = null)
    {
        lock (_publishing)
            return _options == null
                ? Publisher.ReadPublished(Folder, Address)
                : Publisher.Publish(_options with { ReloadFlag = ReloadFlag, Progress = progress });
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
        if (_warned.Add(text)) _warn($"warning: {text}");
    }
}
