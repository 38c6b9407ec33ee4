using System.Net;
using System.Net.Sockets;
using client_netio_protocol;
using Protocol.Frames;
using TinyJSON;

namespace DevServer.Game;

/// <summary>
/// A small game server that speaks the real protocol. Its answers come from content/server. See Commands for computed answers, and
/// Fault for fault injection. Thread-safe.
/// </summary>
public sealed partial class GameServer : IDisposable
{
    const int KeptRequests = 1000, KeptBytes = 16 << 20;

    readonly Lock _gate = new();                 // guards everything below, and runs one command at a time
    readonly List<Connection> _connections = [];
    readonly Queue<(ClientRequest Request, int Bytes)> _received = [];
    int _receivedBytes;
    readonly Players _players;
    readonly TcpListener _listener;
    readonly TimeProvider _clock;
    readonly Action<string> _log;
    readonly ServerFiles _files = new();
    readonly string[] _folders;                  // of the tables and commands
    readonly TableFiles _tables;

    long _packet;                                // the version number for each answer's tables; not reset by Restart
    long _started;

    GameServer(int port, TimeProvider clock, string[] folders, string? players, Action<string> log)
    {
        _clock = clock;
        _log = log;
        _folders = folders;
        var map = new LandFile(Path.Combine(folders[^1], "../packages/static_files/1.world.json"));
        _tables = new TableFiles([.. folders.Select(folder => Path.Combine(folder, "tables"))], _files) { Map = map };
        _players = new Players(players, _tables, log);
        Commands = new Commands([.. folders.Select(folder => Path.Combine(folder, "commands"))], log, _files);
        new Accounts(_players).AddTo(Commands);
        new WorldMarches(map).AddTo(Commands);
        Commands.Add("add_fault", (_, param) =>
        {
            AddFault(param.Text("line"));
            return new Answer();
        });
        _started = Milliseconds;
        _packet = _started;
        _listener = new TcpListener(IPAddress.Loopback, port);
        _listener.Start();
    }

    public Commands Commands { get; }

    /// <summary>
    /// Has a table computed, as JSON text, each time it is sent. The function reports a failure as an InvalidDataException.
    /// </summary>
    public void ComputeTable(string name, Func<byte[]> compute)
    {
        lock (_gate) _tables.Computed[name] = compute;
    }

    /// <summary>Sends a table that has no file to all clients.</summary>
    public void SendTable(string name, Node table)
    {
        lock (_gate) _tables.Given[name] = table;
        SendUnasked(name);
    }

    /// <summary>
    /// Lets edited tables and commands count from now on, and not before the next call, and sends each game those of its tables that have
    /// changed. So a game shows what the server charges. For a mistake in a file this throws an InvalidDataException, and no edit counts.
    /// </summary>
    public void TakeEdits()
    {
        lock (_gate)
        {
            List<(Connection Connection, string[] Tables)> edited = [];
            _files.TakeEdits(_folders, () =>
            {
                _tables.Check();
                Commands.Check();
                edited = [.. _connections.Select(connection => (connection, EditedTables(connection)))];
            });
            foreach (var (connection, tables) in edited)
            {
                if (tables is []) continue;
                _log($"{connection.Player} gets edited tables: {string.Join(", ", tables)}");
                Push(connection, connection.Player!, tables);
            }
        }
    }

    public int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    /// <summary>The last requests, oldest first, for tests.</summary>
    public ClientRequest[] Received
    {
        get
        {
            lock (_gate) return [.. _received.Select(static received => received.Request)];
        }
    }

    long Milliseconds => _clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>
    /// Starts a server. Port 0 picks a free port. The content folder holds the commands and tables; those of the overlays win over them.
    /// </summary>
    /// <param name="players">The folder in which the players are saved; null forgets them when the server stops.</param>
    /// <param name="ready">Clients who connect earlier wait until this has ended.</param>
    public static GameServer Start(int port, string content, TimeProvider? clock = null, Action<string>? log = null,
        string[]? overlays = null, string? players = null, Task? ready = null)
    {
        string[] folders = [.. (overlays ?? []).Append(content).Select(Path.GetFullPath)];
        var server = new GameServer(port, clock ?? TimeProvider.System, folders, players, log ?? Console.WriteLine);
        _ = server.Accept(ready ?? Task.CompletedTask);
        return server;
    }

    async Task Accept(Task ready)
    {
        await ready.ConfigureAwait(false);
        while (true)
        {
            Socket socket;
            try
            {
                socket = await _listener.AcceptSocketAsync().ConfigureAwait(false);
            }
            catch (SocketException error) when (error.SocketErrorCode is SocketError.ConnectionAborted or SocketError.ConnectionReset)
            {
                continue;                        // the client left before it was accepted
            }
            catch (Exception error) when (error is SocketException or ObjectDisposedException or InvalidOperationException)
            {
                return;                          // stopped
            }
            var connection = new Connection(socket);
            lock (_gate)
            {
                _connections.Add(connection);
                if (TakeFault("*", refusing: true) != null) connection.Close();
            }
            _ = connection.Write();
            _ = Serve(connection);
        }
    }

    async Task Serve(Connection connection)
    {
        try
        {
            while (await connection.Read().ConfigureAwait(false) is { } frame)
                Handle(connection, RequestFrame.Read(frame), frame.Length);
        }
        catch (Exception error)
        {
            _log($"{connection.Player?.ToString() ?? "somebody"}: the connection is closed: {error.Message}");
        }
        connection.Close();
        lock (_gate) _connections.Remove(connection);
    }

    /// <summary>Simulates a restart: closes all connections, and later answers carry a new server instance number.</summary>
    public void Restart()
    {
        lock (_gate)
        {
            foreach (var connection in _connections) connection.Close();
            _started = Math.Max(_started + 1, Milliseconds);
        }
    }

    public void Dispose()
    {
        _listener.Dispose();
        Restart();
    }
}
