using Protocol.Frames;
using static Protocol.Frames.PackageType;

namespace DevServer.Game;

/// <summary>What the server says of its own accord, to everybody who has sent a request.</summary>
partial class GameServer
{
    /// <summary>As a data push.</summary>
    public void Push(params string[] tables) => Tell(CLIENT__DATA_PUSH_RSP, 0, tables);

    /// <summary>As an answer that nobody asked for.</summary>
    public void SendUnasked(params string[] tables) => Tell(CLIENT__COMMAND_RSP, 1, tables);

    /// <summary>Has the clients ask for their tables, for all of them or for what has changed.</summary>
    public void AskRefresh(bool all) => Tell(all ? CLIENT__ALL_REFRESH_RSP : CLIENT__INC_REFRESH_RSP, 0, []);

    void Tell(PackageType type, uint number, string[] tables)
    {
        lock (_gate)
            foreach (var connection in _connections)
                if (connection.Player is { } player) Send(connection, Respond(player, Answer.Tables(tables), type, number));
    }
}
