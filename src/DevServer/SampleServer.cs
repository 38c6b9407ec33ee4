using System.Net.Sockets;
using DevServer.Game;
using DevServer.Web;
using Microsoft.AspNetCore.Builder;
using Protocol;

namespace DevServer;

/// <summary>The whole back end of the sample game on loopback: the game server and the web server beside it.</summary>
public sealed class SampleServer : IDisposable
{
    const int UsualGamePort = 27500, UsualAssetPort = 18080;

    readonly WebApplication _web;

    public SampleServer(ServerOptions options)
    {
        _ = Deployment.Current;
        Game = Listen("--game-port", options.GamePort, UsualGamePort, port => GameServer.Start(port, Path.Combine(options.Content, "server"), log: options.Log));
        try
        {
            foreach (string fault in options.Faults) Game.AddFault(fault);
            _web = Listen("--asset-port", options.AssetPort, UsualAssetPort, port => WebServer.Start(port, Game));
        }
        catch
        {
            Game.Dispose();
            throw;
        }
    }

    public GameServer Game { get; }

    /// <summary>In the form HOST:PORT.</summary>
    public string GameAddress => $"127.0.0.1:{Game.Port}";

    /// <summary>In the form http://HOST:PORT.</summary>
    public string WebAddress => _web.Urls.First();

    /// <summary>For programs: starts the server and prints its addresses, or prints why it can't start and returns null.</summary>
    public static SampleServer? TryStart(ServerOptions options)
    {
        try
        {
            var server = new SampleServer(options);
            Console.WriteLine($"Web server: {server.WebAddress}");
            Console.WriteLine($"Game server: {server.GameAddress}");
            return server;
        }
        catch (Exception error) when (error is IOException or InvalidDataException or SocketException or FormatException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The server can't start: {error.Message}");
            return null;
        }
    }

    public void Dispose()
    {
        ((IDisposable)_web).Dispose();
        Game.Dispose();
    }

    /// <summary>Another client's server may hold the usual port, and then any port will do. A port that was asked for has to be free.</summary>
    static T Listen<T>(string option, int? asked, int usual, Func<int, T> start)
    {
        try
        {
            return start(asked ?? usual);
        }
        catch (Exception error) when (error is IOException or SocketException or ArgumentException)
        {
            return asked == null ? start(0) : throw new IOException($"{option} {asked}: {error.Message}", error);
        }
    }
}
