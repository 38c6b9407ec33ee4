using System.Net.Sockets;
using DevServer.Assets;
using DevServer.Game;
using DevServer.Web;
using Engine;
using Microsoft.AspNetCore.Builder;
using Protocol;
using TinyJSON;

namespace DevServer;

/// <summary>The whole back end of the sample game on loopback: the game server and, beside it, the web server with the assets.</summary>
public sealed class SampleServer : IDisposable
{
    const int UsualGamePort = 27500, UsualAssetPort = 18080;
    const string Meta = "op_new_meta";

    /// <summary>
    /// Tells clients whether edited content can be published. "number" grows with each change, and "text" says what is wrong; it is empty
    /// as soon as all is well again.
    /// </summary>
    const string Mistake = "content_mistake";

    /// <summary>
    /// Held while the server starts, and while it tells of an edit. So what is edited meanwhile is told afterwards, also during a first
    /// start of some minutes.
    /// </summary>
    readonly Lock _telling = new();

    readonly ContentWatch? _watch;
    readonly bool _isStarted;
    readonly bool _tellsMistakes;
    readonly Action<string> _warn;

    /// <summary>Null if the players aren't saved.</summary>
    readonly FolderLock? _players;

    /// <summary>The folder in which the content folder lies. Messages for players leave it out of their paths.</summary>
    readonly string _root;

    /// <summary>
    /// Whether the first client can get the meta that was published when the server started, without publishing again. That needs a
    /// server that watches for edits.
    /// </summary>
    bool _hasFreshMeta;

    int _mistakeNumber;

    /// <summary>The mistake that was told last, or empty.</summary>
    string _mistake = "";

    /// <summary>What all games are being told of right now; null at other times.</summary>
    volatile byte[]? _toldMeta;

    /// <summary>The newest one that all games have heard of.</summary>
    byte[]? _lastMeta;

    public SampleServer(ServerOptions options)
    {
        _ = Deployment.Current;
        _tellsMistakes = options.TellsMistakes;
        _warn = options.Warn;
        _root = Path.GetFullPath(Path.Combine(options.Content, "..")) + Path.DirectorySeparatorChar;
        string[] overlays = [.. new[] { options.Overlay, options.SharedOverlay }.OfType<string>()
            .Select(folder => Path.Combine(folder, "server"))];
        _players = options.Players is { } players ? Hold(players) : null;
        var print = options.Log ?? Console.WriteLine;
        void Tell(string line) => print(LogLine.Printable(line));

        // Until the assets are published, the server can't tell a client which of them it needs.
        var ready = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        using var starting = _telling.EnterScope();
        try
        {
            if (options.TellsEdits) _watch = Watch(options.Content);
            Game = Listen("--game-port", options.GamePort, UsualGamePort, port => GameServer.Start(port,
                Path.Combine(options.Content, "server"), options.Clock, Tell, overlays, options.Players, ready.Task));
            foreach (var fault in options.Faults) Game.AddFault(fault);
            if (options.Collect is { } folder)
                Collector = Listen("--event-port", options.EventPort, Deployment.Current.Addresses.EventPort,
                    port => new Collector(folder, port, Tell));
            Collector?.AddTo(Game.Commands);
            Assets = Listen("--asset-port", options.AssetPort, UsualAssetPort,
                port => new AssetServer(options, port, Game.Faults, AddRoutes));
            Game.ComputeTable(Meta, PublishMeta);
            Assets.Log = Tell;
            if (_watch != null)
            {
                _lastMeta = PublishedMeta();
                TakeEdits(publishes: false);
                _hasFreshMeta = true;
            }
            _isStarted = true;
            ready.SetResult();

            void AddRoutes(WebApplication web)
            {
                Collector?.AddTo(web);
                new SocialNetwork([.. overlays.Append(Path.Combine(options.Content, "server"))
                    .Select(server => Path.Combine(server, "social"))]).AddTo(web);
            }
        }
        catch
        {
            _watch?.Dispose();
            Game?.Dispose();
            Collector?.Dispose();
            _players?.Dispose();
            throw;
        }
    }

    public GameServer Game { get; }

    public AssetServer Assets { get; }

    /// <summary>Null unless the options name a folder for it.</summary>
    public Collector? Collector { get; }

    /// <summary>In the form HOST:PORT.</summary>
    public string GameAddress => $"127.0.0.1:{Game.Port}";

    /// <summary>In the form http://HOST:PORT.</summary>
    public string WebAddress => Assets.Address;

    /// <summary>For programs: starts the server and prints its addresses, or says why it can't start and returns null.</summary>
    public static SampleServer? TryStart(ServerOptions options, out string failure)
    {
        failure = "";
        try
        {
            var server = new SampleServer(options);
            Console.WriteLine($"Web server: {server.WebAddress}");
            if (server.Collector is { } collector)
                Console.WriteLine($"Event server: 127.0.0.1:{collector.EventPort} (UDP); all reports go to {collector.Folder}");
            Console.WriteLine($"Game server: {server.GameAddress}");
            return server;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or SocketException or FormatException
            or UnauthorizedAccessException)
        {
            failure = $"The server can't start: {error.Message}";
            return null;
        }
    }

    public void Dispose()
    {
        _watch?.Dispose();
        Game.Dispose();
        Assets.Dispose();
        Collector?.Dispose();
        _players?.Dispose();
    }

    /// <summary>Two servers would each save their own progress of the same players, and the later one would win.</summary>
    static FolderLock Hold(string players) => FolderLock.TryHold(players)
        ?? throw new IOException($"another running server, perhaps that of a game, keeps its players in {Path.GetFullPath(players)}. "
            + "Please end it first, or start this one with another folder.");

    /// <summary>Null if the system can't watch the folder; the server does without then.</summary>
    ContentWatch? Watch(string content)
    {
        try
        {
            return new ContentWatch(content, TellEdit);
        }
        catch (IOException error)
        {
            _warn($"warning: edits are noticed only at a start or reload: {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// Games get the server's tables that have changed, and then the new meta, from which each sees whether to offer a reload.
    /// </summary>
    void TellEdit()
    {
        lock (_telling)
        {
            if (!_isStarted || !TakeEdits(publishes: true)) return;
            if (!_toldMeta.AsSpan().SequenceEqual(_lastMeta))         // whoever has said "Later" isn't asked at each edit of a table
            {
                _lastMeta = _toldMeta;
                Game.SendUnasked(Meta);
            }
            _toldMeta = null;
        }
    }

    /// <summary>Tells a mistake in the content, and returns false.</summary>
    bool TakeEdits(bool publishes)
    {
        try
        {
            Game.TakeEdits();
            if (publishes) _toldMeta = Assets.Publish().Meta;
            if (_mistake != "") _warn("The edited content is sound again.");
            TellMistake("");
            return true;
        }
        catch (Exception error) when (error is FormatException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            _warn($"The edited content isn't published: {error.Message}");
            TellMistake(Told(error).Split('\n')[0]);
            return false;
        }
    }

    void TellMistake(string text)
    {
        if (Interlocked.Exchange(ref _mistake, text) == text && text == "" || !_tellsMistakes) return;
        Game.SendTable(Mistake,
            new Dictionary<string, Node> { ["number"] = Interlocked.Increment(ref _mistakeNumber), ["text"] = text });
    }

    /// <summary>
    /// Publishes before each meta goes out, so that a client which starts or reloads gets what has been edited meanwhile. The game that
    /// starts together with this server needn't wait for that again. While the content has a mistake, or the disk is full, those who can't
    /// mend it get what was published last.
    /// </summary>
    byte[] PublishMeta()
    {
        try
        {
            if (_toldMeta is { } told) return told;
            if (Interlocked.Exchange(ref _hasFreshMeta, false)) return PublishedMeta();
            var meta = Assets.Publish().Meta;
            if (_mistake != "") TellIfMended();
            return meta;
        }
        catch (Exception error) when (error is FormatException or IOException or UnauthorizedAccessException)
        {
            return _tellsMistakes ? throw new InvalidDataException(Told(error), error) : PublishedMeta();
        }
    }

    byte[] PublishedMeta() => File.ReadAllBytes(Path.Combine(Assets.Folder, "meta.json"));

    /// <summary>The assets are sound, but the mistake may lie in a server table or command.</summary>
    void TellIfMended()
    {
        try
        {
            Game.TakeEdits();
            TellMistake("");
        }
        catch (Exception error) when (error is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            // The clients know of it.
        }
    }

    /// <summary>The error's text for a box in the game, which has no room for long paths.</summary>
    string Told(Exception error) => error.Message.Replace(_root, "", StringComparison.Ordinal);

    /// <summary>
    /// Another client's server may hold the usual port, and then any port will do. A port that was asked for has to be free.
    /// </summary>
    static T Listen<T>(string option, int? asked, int usual, Func<int, T> start)
    {
        try
        {
            return start(asked ?? usual);
        }
        catch (Exception error) when (error is (IOException and not DirectoryNotFoundException) or SocketException or ArgumentException)
        {
            return asked == null ? start(0) : throw new IOException($"{option} {asked}: {error.Message}", error);
        }
    }
}
